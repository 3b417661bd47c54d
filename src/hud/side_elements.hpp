#pragma once

#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "engine/time.hpp"
#include "engine/ui/controls.hpp"

// Small elements beside the score bar.

/// The small message over a match that waits for somebody.
class CustomPopUp : public engine::Single<CustomPopUp> {
 public:
  /// Shows a message at the place that the screen gives it, or in the middle if `showOverlay`. `x` and `y` have no
  /// effect.
  void show(float width, float height, float x, float y, std::string_view message, bool showOverlay);
  void hide();
  bool isShowing() const { return panel.isShown(); }
  void setSize(float width, float height) { panel.size = {width, height}; }
  void setAnchoredPositionFromCentre(float x, float y);

 private:
  void wake() override;

  Widget& panel = widget<Widget>("panel");
  const engine::vec2 edge = panel.anchor, fromEdge = panel.offset;
  Widget& overlay = widget<Widget>("overlay");
  engine::ui::Text& messageText = widget<engine::ui::Text>("messageText");
};

/// The button for a run with a bought boost. It tells how many boosts are left, and disappears with the last one.
class InGameIAPElements : public engine::Single<InGameIAPElements> {
 public:
  void refreshIAPInventoryText();

 private:
  void start() override;

  engine::ui::Button& sprint = widget<engine::ui::Button>("run2x");
};

/// Slides a message in from the side for some seconds. While it is there, further messages are dropped.
class SideNotification : public engine::Single<SideNotification> {
 public:
  static inline engine::Ref<SideNotification>& sm = instance;

  void ComeAndShow(std::string_view runsRequired, std::string_view message);

 private:
  void wake() override;
  engine::Routine leave();

  engine::ui::Widget& canvas = widget<engine::ui::Widget>("canvas");
  engine::ui::Text& runsRequiredText = widget<engine::ui::Text>("runsRequiredText");
  engine::ui::Text& messageText = widget<engine::ui::Text>("messageText");
  bool messageShowing = false;
};

/// Shows in a word how a stroke was timed. The word fades.
class ShotTimingText : public engine::Single<ShotTimingText> {
 public:
  static constexpr std::string_view EarlyRed = "red", EarlyOrange = "amber", PerfectGreen = "green",
                                    LateOrange = "amber", LateRed = "red";

  /// `textColor`: one of the above.
  void show(std::string_view shotTiming, std::string_view textColor);

 private:
  void wake() override;

  engine::ui::Widget& bgImage = widget<engine::ui::Widget>("bgImage");
  engine::ui::Text& shotText = widget<engine::ui::Text>("shotText");
};

/// Alerts for a user who bats. They stop the match until they are read.
class BattingPanel : public engine::Single<BattingPanel> {
 public:
  void InternetConnectionPopUp() { stopFor("You don't have internet connection."); }
  void RewardVideoAdIsNotAvailable() { stopFor("No Reward Videos Available to show."); }

 private:
  void stopFor(std::string_view news);

  engine::time::Hold time;
};
