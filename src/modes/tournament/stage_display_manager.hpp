#pragma once

#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"
#include "modes/tournament/formats/tournament_records.hpp"

/// One match in the knock-out bracket. Its object's name is the match's stage. The sides stay empty until they are
/// known.
class BracketMatch : public engine::Component {
 public:
  void show(const Kova::Tournament::TournamentSingleMatchData& match);
  /// Shows the flag and the code of one side. `place` is 0 or 1.
  void showSide(std::size_t place, std::string_view code);
  bool isTaken = false;

 private:
  std::vector<engine::ui::Panel*> sides = widgets<engine::ui::Panel>("side");
  std::vector<Image*> flags = widgets<Image>("flag");
  std::vector<Text*> names = widgets<Text>("sideName");
};

/// The knock-out bracket of the tournament in play, from its first matches to the trophy.
class StageDisplayManager : public engine::Component {
 public:
  void AssignTeams();

 private:
  /// The first match of a stage that is not taken yet; null if the bracket has none.
  BracketMatch* slotOf(std::string_view matchType) const;

  Widget& winner = widget<Widget>("winner");
  Image& winnerFlag = widget<Image>("winnerFlag");
  Text& winnerName = widget<Text>("winnerName");
};
