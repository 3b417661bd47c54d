#include "devtools/tournament_testing_scroll.hpp"

#include <algorithm>

#include "core/debugging/my_debug.hpp"
#include "engine/scene.hpp"
#include "engine/ui/widget.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(TournamentTestingScroll)

namespace {

void write(const engine::Object& row, std::string_view name, const std::string& text) {
  dynamic_cast<engine::ui::Text&>(row.need(name)).text = text;
}

}  // namespace

void TournamentTestingScroll::GeneratePointsTableUI(const std::vector<Kova::Tournament::PointsTableSingleData>& table) {
  DestroyOldList();
  for (const auto& side : table) {
    const engine::Object& row = engine::build("test_table_row", object);
    write(row, "TeamName", side.TeamName);
    write(row, "MatchesWon", std::to_string(side.MatchesWon));
    write(row, "MatchesLost", std::to_string(side.MatchesLost));
  }
}

void TournamentTestingScroll::GenerateMatchListUI(
    const std::vector<Kova::Tournament::TournamentSingleMatchData>& matches) {
  DestroyOldList();
  const auto next = std::ranges::find(matches, false, &Kova::Tournament::TournamentSingleMatchData::IsMatchCompleted);
  for (auto match = matches.begin(); match != matches.end(); ++match) {
    const engine::Object& row = engine::build("test_match_row", object);
    write(row, "TeamA", match->TeamA);
    write(row, "TeamB", match->TeamB);
    write(row, "MatchNo", std::to_string(match->MatchNumber));
    write(row, "TeamWon", match->MatchType);
    row.need("Play").setShown(match == next);
  }
}

void TournamentTestingScroll::DestroyOldList() { destroyChildren(object); }
void TournamentTestingScroll::Test() { MyDebug::_log("testing"); }
