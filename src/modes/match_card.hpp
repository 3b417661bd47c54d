#pragma once

#include <string_view>

#include "core/forward.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// The card of one match in a list, such as the matches of a series. The last card of a list can show the trophy
/// instead.
class MatchCard : public engine::Component {
 public:
  enum class State { Locked, Playable, Resumable, Won, Tied, Lost };

  /// Can be pressed only while the match is playable or resumable.
  Button& button = dynamic_cast<Button&>(object);

  void showMatch(std::string_view title, std::string_view yours, std::string_view theirs, State state,
                 std::string_view status = {});
  void showTrophy(std::string_view picture, State state, std::string_view status);

 private:
  void show(State state, std::string_view status);

  Text& title = widget<Text>("title");
  Widget& sides = widget<Widget>("sides");
  Image& yourFlag = widget<Image>("yourFlag");
  Image& theirFlag = widget<Image>("theirFlag");
  Text& yourName = widget<Text>("yourName");
  Text& theirName = widget<Text>("theirName");
  Image& trophy = widget<Image>("trophy");
  Text& statusText = widget<Text>("status");
};

/// The name of the flag's sprite for a side's code, such as "IND".
std::string flagOf(std::string_view side);
