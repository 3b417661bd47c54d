#pragma once

#include <vector>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/scene_view.hpp"
#include "presentation/cutscenes/cut_scene.hpp"

/// A player's card on the team sheet. The player himself stands in it: his model is borrowed from the field.
class PoseCards : public engine::Component {
 public:
  /// True for a player of the user's side.
  bool yourteam = false;
  /// The player's place in the roster, from 0 to 10.
  int playerNo = 0;

  void ShowBackground(bool shown) { background.setShown(shown); }
  void ShowName(bool shown) { pname.setShown(shown); }
  void ShowPosition(bool shown) { pposition.setShown(shown); }

  void createCard(bool fetchReal);
  void fetchRealPlayer();
  /// Puts the player back among his side, at his old place there, and hides him.
  void releasePlayer();

 private:
  engine::Object& side() const;
  void pose(bool poses);

  engine::ui::Widget& background = widget<engine::ui::Widget>("background");
  engine::ui::Text& pname = widget<engine::ui::Text>("pname");
  engine::ui::Text& pposition = widget<engine::ui::Text>("pposition");
  /// Shown while nobody stands in the card.
  engine::ui::Widget& empty = widget<engine::ui::Widget>("empty");

  engine::Ref<engine::Object> model;
  /// Keeps the player's place among his side.
  engine::Ref<engine::Object> placeholder;
};

/// The team sheet with both elevens. It is drawn for as long as it is shown.
class ShowTeamUI : public engine::Single<ShowTeamUI> {
 public:
  bool UIDrawn = false;

  void DrawUI();
  void setYourFlag(bool yours);
  /// Puts a player before the camera, where his card is.
  void stand(engine::Object& model, const PoseCards& card);

 private:
  void wake() override;
  void enable() override;
  void disable() override;
  void lateUpdate() override;

  engine::ui::Image& Flag = widget<engine::ui::Image>("Flag");
  engine::ui::SceneView& view = widget<engine::ui::SceneView>("view");
  engine::Object& stage = anchor("sheetStage");
  // Eleven cards each.
  std::vector<PoseCards*> YourTeamCards, OppTeamCards;
};

/// "SHTM": the team sheet. No code of the queue leads to it.
class PlayerListCutScene : public engine::Single<PlayerListCutScene, CutScene> {
 public:
  void StartCutScene() override;
  void EndCutScene() override;
  void ExecuteFunctionalPart() override;

 private:
  void wake() override;

  engine::ui::Widget& ShowTeamPanel = widget<engine::ui::Widget>("ShowTeamPanel");
};
