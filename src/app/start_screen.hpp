#pragma once

#include <vector>

#include "app/match_choice.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

namespace app {

/// The plain way into a match: two sides, overs, control scheme, time of day, to play or to watch.
class StartScreen : public engine::Component {
 public:
  void nextSide(int step);
  void nextOpponent(int step);
  void play();
  void watch();
  void leave();
  void switchSound();
  void switchCommentary();

 private:
  void wake() override;
  void recallLastChoice();
  void show();
  void showSound();
  void begin(bool watching);
  void beginTour();
  /// The side so many places on from `code`, leaving out `without`.
  std::string stepFrom(const std::string& code, int step, const std::string& without) const;

  MatchChoice choice;
  engine::ui::Image& sideFlag = widget<engine::ui::Image>("sideFlag");
  engine::ui::Text& sideName = widget<engine::ui::Text>("sideName");
  engine::ui::Image& againstFlag = widget<engine::ui::Image>("againstFlag");
  engine::ui::Text& againstName = widget<engine::ui::Text>("againstName");
  engine::ui::Button& soundButton = widget<engine::ui::Button>("sound");
  engine::ui::Button& commentaryButton = widget<engine::ui::Button>("commentary");
  // Rows of buttons of which one is on.
  std::vector<engine::ui::Button*> overs = widgets<engine::ui::Button>("overs");
  std::vector<engine::ui::Button*> times = widgets<engine::ui::Button>("time");
  std::vector<engine::ui::Button*> controls = widgets<engine::ui::Button>("controls");
  std::vector<engine::ui::Button*> difficulties = widgets<engine::ui::Button>("difficulty");
};

}  // namespace app
