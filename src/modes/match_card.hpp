#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class Team;

/// A match in a list of those that belong together, or, at the end of the list, what is to be won with them.
class MatchCard : public engine::Component {
 public:
  enum class State { Locked, Playable, Resumable, Won, Tied, Lost };

  /// Only that of an open match answers.
  engine::ui::Button& button = dynamic_cast<engine::ui::Button&>(object);

  void showMatch(std::string_view title, std::string_view yours, std::string_view theirs, State state,
                 std::string_view status = {});
  void showTrophy(std::string_view picture, State state, std::string_view status);

 private:
  void show(State state, std::string_view status);

  engine::ui::Text& title = widget<engine::ui::Text>("title");
  engine::ui::Widget& sides = widget<engine::ui::Widget>("sides");
  engine::ui::Image& yourFlag = widget<engine::ui::Image>("yourFlag");
  engine::ui::Image& theirFlag = widget<engine::ui::Image>("theirFlag");
  engine::ui::Text& yourName = widget<engine::ui::Text>("yourName");
  engine::ui::Text& theirName = widget<engine::ui::Text>("theirName");
  engine::ui::Image& trophy = widget<engine::ui::Image>("trophy");
  engine::ui::Text& statusText = widget<engine::ui::Text>("status");
};

/// The sprite of a side's flag, by its code.
std::string flagOf(std::string_view side);
