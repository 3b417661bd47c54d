#pragma once

#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"
#include "modes/tournament/formats/tournament_records.hpp"

/// A knock-out match in the bracket, by the name of its stage. Its sides are open until they are known.
class BracketMatch : public engine::Component {
 public:
  void show(const Kova::Tournament::TournamentSingleMatchData& match);
  /// The first side, or the second.
  void showSide(std::size_t place, std::string_view code);
  bool isTaken = false;

 private:
  std::vector<engine::ui::Panel*> sides = widgets<engine::ui::Panel>("side");
  std::vector<engine::ui::Image*> flags = widgets<engine::ui::Image>("flag");
  std::vector<engine::ui::Text*> names = widgets<engine::ui::Text>("sideName");
};

/// The knock-out matches of the tournament in play, up to its trophy.
class StageDisplayManager : public engine::Component {
 public:
  void AssignTeams();

 private:
  /// The first free one of a stage; null where the bracket has none.
  BracketMatch* slotOf(std::string_view matchType) const;

  engine::ui::Widget& winner = widget<engine::ui::Widget>("winner");
  engine::ui::Image& winnerFlag = widget<engine::ui::Image>("winnerFlag");
  engine::ui::Text& winnerName = widget<engine::ui::Text>("winnerName");
};
