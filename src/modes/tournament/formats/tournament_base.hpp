#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/at.hpp"
#include "engine/json.hpp"
#include "modes/tournament/formats/tournament_records.hpp"

namespace Kova::Tournament {

struct TournamentFormat;

/// A tournament: its sides, fixtures and tables, and the user's way through it. One without a format stands for none.
class TournamentBase {
 public:
  using Fixture = TournamentSingleMatchData;
  using Fixtures = std::vector<Fixture>;
  using Teams = std::vector<std::string>;
  using Tables = std::vector<PointsTableData>;
  /// Told at the end of each stage whether the user goes on, or has won the final.
  using ShowUserStatus = std::function<void(bool isQualified)>;

  TournamentBase() = default;
  TournamentBase(const TournamentFormat& format, std::string name, Teams teams);

  const TournamentFormat* format = nullptr;
  int noOfGroups = 0;
  int pairMatchCount = 0;
  int noOfStages = 0;
  int noOfTeams = 0;
  engine::json::Text tournamentName;
  engine::json::Text tournamentLockedDescription;
  engine::json::Text tournamentDescription;
  engine::json::Text tournamentId;
  engine::json::Text tournamentImageName;
  int tournamentPrice = 0;
  int tournamentRewards = 0;
  /// The lengths of a match that the user may choose.
  std::vector<int> oversLimit;
  std::optional<Teams> difficultyLevels;
  Teams teamsList;
  engine::json::Text tournamentType;
  TournamentMatches tournamentMatches;
  /// The user's next fixture, or his last one once he is out.
  int currentMatchIndex = 0;
  engine::json::Text currentUserTeam;
  int selectedOvers = 0;
  engine::json::Text selectedDifficulty;
  /// Chance of rain, in percent.
  float weatherProbability = 25;
  /// From 1: the group stage.
  int currentStage = 0;
  /// One for each group.
  Tables currentPointsTable;
  bool userQualifiedForNextStage = false;
  bool isCurrentTournamentWon = false;
  bool isCurrentTournamentLost = false;
  /// How often a lost match may still be played again.
  int tourPlayAgainCount = 0;
  /// As drawn: a second leg that repeats the first is not counted.
  int groupMatchesCount = 0;
  int knockoutMatchesCount = 0;
  // Where there are two groups.
  Teams teamListA;
  Teams teamListB;

  FIELDS(noOfGroups, pairMatchCount, noOfStages, noOfTeams, tournamentName, tournamentLockedDescription,
         tournamentDescription, tournamentId, tournamentImageName, tournamentPrice, tournamentRewards, oversLimit,
         difficultyLevels, teamsList, tournamentType, tournamentMatches, currentMatchIndex, currentUserTeam,
         selectedOvers, selectedDifficulty, weatherProbability, currentStage, currentPointsTable,
         userQualifiedForNextStage, isCurrentTournamentWon, isCurrentTournamentLost, tourPlayAgainCount,
         groupMatchesCount, knockoutMatchesCount, teamListA, teamListB)
  COMPUTED(IsVAZOrBBL(), TourPlayAgainCount())

  /// Draws the fixtures for the user's side and plays those before his first one.
  void StartTournament();
  /// Called after each match of the user, whose result stands in the fixture at `currentMatchIndex`: plays what comes
  /// before his next one. With `simulateMatches` the whole group stage is played for him.
  void UpdateTournament(bool simulateMatches, const ShowUserStatus& showUserStatus);
  void RefreshPointsTable();

  Fixtures& GetMatches() { return tournamentMatches.MatchesData; }
  const Fixtures& GetMatches() const { return tournamentMatches.MatchesData; }
  const Teams& GetTeamsList() const { return teamsList; }
  const std::vector<int>& GetOversLimit() const { return oversLimit; }
  int GetNoOfStages() const { return noOfStages; }
  const std::string& GetTournamentName() const { return tournamentName; }
  int TourPlayAgainCount() const { return tourPlayAgainCount; }
  /// By which its reward and its trophy are known.
  std::string rewardName() const;
  /// A league of clubs.
  bool IsVAZOrBBL() const;

  /// The user's next fixture; none where he is out or has won.
  const Fixture* activeMatch() const;
  /// At `currentMatchIndex`; the tournament must have started.
  Fixture& currentMatch() { return engine::at(GetMatches(), currentMatchIndex); }
  /// Takes up one that was read; false where its fixtures are not those of its format.
  bool resume(const TournamentFormat& rules);

  /// Everyone meets everyone else, once or twice.
  static Fixtures RoundRobin(Teams teams, bool doubleRoundRobin);

 private:
  /// With the fixtures that it must have by now. The sides of knock-out matches are open.
  TournamentBase drawnAnew(const TournamentFormat& rules) const;
  void AddAdditionalTeams();
  void CreateGroupStageMatches();
  void CreateKnockoutMatches();
  /// "A1", "W2", "L2": see `KnockoutMatch`.
  std::string teamAt(std::string_view place) const;
  void enterNextStage();
  /// By the stage that has just ended.
  bool CheckIfUserQualifiedForKnockout() const;

  void SimulateTournamentSingleMatch(Fixture& match) const;
  /// Up to the user's next one, which becomes the active one.
  void SimulateNonUserMatches();
  /// All that are left, the user's own too.
  void SimulateTournamentGroupMatches();
};

}  // namespace Kova::Tournament
