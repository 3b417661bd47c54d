#pragma once

#include <vector>

#include "engine/component.hpp"
#include "modes/tournament/formats/tournament_records.hpp"

/// Lists the table or the matches of a tournament. It belongs on the list widget.
class TournamentTestingScroll : public engine::Component {
 public:
  void GeneratePointsTableUI(const std::vector<Kova::Tournament::PointsTableSingleData>& table);
  /// Marks the first match that is still to be played.
  void GenerateMatchListUI(const std::vector<Kova::Tournament::TournamentSingleMatchData>& matches);
  void DestroyOldList();
  void Test();
};
