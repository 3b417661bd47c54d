#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class Team;

/// The card of one match in a list, such as the matches of a series. The last card of a list can show the trophy
/// instead.
class MatchCard : public engine::Component {
 public:
  enum class State { Locked, Playable, Resumable, Won, Tied, Lost };

  /// Can be pressed only while the match is playable or resumable.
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

/// The name of the flag's sprite for a side's code, such as "IND".
std::string flagOf(std::string_view side);
