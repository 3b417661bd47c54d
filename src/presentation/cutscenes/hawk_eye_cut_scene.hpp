#pragma once

#include <string>
#include <vector>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"
#include "presentation/cutscenes/cut_scene.hpp"
#include "presentation/cutscenes/delivery_line.hpp"

/// One delivery on the `HawkeyePanel`: the colour of its line, and once the line is drawn what the ball brought, such
/// as "4" or "W", and its speed.
class HawkeyeLayoutElement : public engine::Component {
 public:
  void setData(std::string speed, std::string mark, engine::ui::Colour colour);
  void showSpeed(bool shown = true);
  void show() { object.show(); }
  void hide() { object.hide(); }

 private:
  engine::ui::Text& speedText = widget<engine::ui::Text>("speedText");
  engine::ui::Text& ballMark = widget<engine::ui::Text>("ballMark");
  engine::ui::Widget& ballImage = widget<engine::ui::Widget>("ballImage");
};

/// The panel with the speeds of an over's deliveries.
class HawkeyePanel : public engine::Component {
 public:
  void populate(const std::vector<DeliveryLine::Ball>& deliveries, const std::string& bowlerName,
                const std::vector<DeliveryLine*>& lines);
  void showSpeed(std::size_t index) { hawkeyeElement.at(index)->showSpeed(); }
  void showPanel(bool shown) { object.setShown(shown); }

 private:
  engine::ui::Widget& layout = widget<engine::ui::Widget>("layout");
  engine::ui::Text& bowlerNameText = widget<engine::ui::Text>("bowlerNameText");
  std::vector<HawkeyeLayoutElement*> hawkeyeElement;
};

/// Shows the over before the current one on an empty ground: the line of every ball, one after the other.
class DeliveryLinesCutScene : public CutScene {
 public:
  void StartCutScene() override;
  void UpdateCutScene() override;
  void EndCutScene() override;
  bool onlyShows() const override { return true; }

 protected:
  void start() override;
  /// Called when the line of a ball begins.
  virtual void ballBegins(std::size_t /*index*/) {}
  virtual void ballMoves(engine::vec3 /*from*/, engine::vec3 /*to*/) {}
  virtual void linesEnd() {}

  std::vector<DeliveryLine::Ball> bcList;
  std::vector<DeliveryLine*> lineRenderers;

 private:
  void emptyStadium();
  void refillStadium();
  void moveCamera();

  engine::Ref<engine::Camera> camera;
  DeliveryLine::Ball liveBall;  // the delivery that the `BallDeliverer` held before
  float timer = 0;
  float lens = 0;  // degrees, in a wide picture
  bool HawkEyeRunning = false;
  std::size_t ballIndex = 0;  // how many lines have begun
};

/// "HWKE": shows the first over of an innings, with the speed of each ball.
class HawkEyeCutScene : public CutSceneOf<HawkEyeCutScene, CutSceneCode::HWKE, DeliveryLinesCutScene> {
 public:
  void StartCutScene() override;

 private:
  void start() override;
  void ballBegins(std::size_t index) override { hawkeyePanel->showSpeed(index); }
  void linesEnd() override { hawkeyePanel->showPanel(false); }

  engine::Ref<HawkeyePanel> hawkeyePanel;
  std::vector<engine::ui::Image*> flags = widgets<engine::ui::Image>("flags");
  std::vector<engine::ui::Text*> countryNames = widgets<engine::ui::Text>("countryNames");
};

/// Shows the same lines without speeds, and a mark where the ball met the leg. No code of the queue leads to it.
class LBWHawkEyeCutScene : public engine::Single<LBWHawkEyeCutScene, DeliveryLinesCutScene> {
 public:
  bool impactMarkerEnabled = false;

 private:
  void ballMoves(engine::vec3 from, engine::vec3 to) override;
  void linesEnd() override;

  engine::Object& impactPosMarker = anchor("impactPosMarker");
};

/// Marks the object that holds the pictures of a decision.
class HawkEyeController : public engine::Component {};
