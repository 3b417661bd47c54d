#pragma once

#include <array>

#include "engine/per_game.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// A graph of how long the last frames took, with one bar for each.
class FrameGraph : public engine::ui::Widget {
 public:
  using Widget::Widget;

  void add(float seconds);
  void draw(engine::ui::Painter& painter, const engine::ui::Rect& own) const override;

 private:
  std::array<float, 120> frames_{};
  std::size_t next_ = 0;
};

/// Switches off parts of a match that may cost time, to measure them. Stays open in all scenes.
class PerformenceTesting : public engine::Single<PerformenceTesting> {
 public:
  static inline engine::PerGame<bool> activeSaveMode = true, enableLegUmpire = false, lowEndDevice = true;

  void toggleGraph();
  void enablelegUmpire();
  void disableLegUmpire();
  void activeScreen() { perSettings.show(); }
  void hideScreen() { perSettings.hide(); }
  // Levels of the graphics quality.
  void resFull();
  void resHalf();
  void resQuarter();
  void removeStadium() { showStadium(false); }
  void addStadium() { showStadium(true); }
  void removeCrowd() { showCrowd(false); }
  void addCrowd() { showCrowd(true); }
  void removeSaveMode() { activeSaveMode = false; }
  void addSaveMode() { activeSaveMode = true; }
  /// Draws the batsman at the crease without light and shade, or normally again.
  void changeShader();

 private:
  void wake() override;
  void update() override;
  void showStadium(bool shown);
  void showCrowd(bool shown);

  Widget& perSettings = widget<Widget>("perSettings");
  Widget& graphPlace = widget<Widget>("graphPlace");
  FrameGraph& graph = *new FrameGraph("graph", &graphPlace);
  Text& speed = widget<Text>("speed");
  /// The stadium of the current match.
  engine::Ref<engine::Object> stadium;
  double lastFrame = 0;
};
