#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/global.hpp"
#include "modes/tournament/formats/tournament_base.hpp"
#include "modes/tournament/tournament_config.hpp"

/// Owner of the offline tournaments: those on offer, the one in play, and the save that each user has of each.
class TournamentHandler {
 public:
  using Tournament = Kova::Tournament::TournamentBase;

  static inline engine::Global<TournamentHandler> instance;

  /// After the next match the rest of the group stage is drawn, with the user's own matches. Of the tournament in play.
  bool simulateMatches = false;
  /// The menu is to open the tournament screens after a match.
  bool isTournamentModeActive = false;
  std::unique_ptr<Tournament> currentTournament;
  bool isAuctionLeague() const {
    return currentTournament && currentTournament->tournamentName == TournamentConfig::kAuctionLeague;
  }
  /// The tournament in play has a save.
  bool isSavedDataPresent = false;
  std::vector<TournamentConfig> allTournamentsConfig;
  /// The tab of the selection screen: else "Domestic".
  bool internationalTabSelected = true;

  // The tournaments on offer.
  /// Those that come with the game.
  std::vector<TournamentConfig> GetTournamentDataFromConfig();
  /// Leaves out what cannot be played, and puts a price to the rest. Called whenever the menu or a new configuration
  /// comes.
  void SetupAllTournamentsConfig();
  /// The league after an auction: that of India, with the squads that were bought.
  TournamentConfig GetAuctionDataFromConfig() const;

  // Saves. Each replaces the tournament in play.
  /// The saved one, or an empty one.
  void LoadSavedTournament(std::string_view name);
  void OnSelectedNewTournament(std::string_view name) { LoadSavedTournament(name); }
  /// Changes nothing where there is no save.
  bool CheckIfTournamentWon(std::string_view name);
  bool CheckForSavedTournament(std::string_view name) { return CheckIfTournamentWon(name); }
  void SaveCurrentTournament();
  /// One that can be played on, or was won. Replaces nothing.
  static bool hasSave(std::string_view name);

  // From the card to the first match.
  /// Goes on with a saved tournament, or lets the user choose a side for a new one.
  void OnClikedPlayTournament(std::string_view name);
  void OnSelectNewTeam();
  void ToggleSimulate() { simulateMatches = !simulateMatches; }

  // A match.
  /// Under which an unfinished one is kept.
  std::string savedMatchKey() const;
  /// Hands the user's next fixture to the match record; ground, pitch and hour stay as they were chosen. False where
  /// there is none.
  bool SetUpMatch();
  /// Ground, pitch and hour of a match that begins without questions.
  static void SetDefaultStadium();
  /// Begins the user's next match, or goes on with one that he has left.
  void PlayMatch();
  /// Begins it again, after a video.
  void LoadGame();
  void SetMatchResults(int runsScoredUserTeam, int runsScoredOpponentTeam, int ballsDeliveredUserTeam,
                       int ballsDeliveredOpponentTeam);
  /// The user has lost his last match without having qualified, and may repeat it for a video: takes one from
  /// `tourPlayAgainCount`, then `ResetMatchesAfterAd` and `LoadGame`.
  bool mayPlayAgain() const;
  /// Back to before the user's last match; `tourPlayAgainCount` stays as it is.
  void ResetMatchesAfterAd();

  // The end.
  /// Abandons the tournament in play, with its save.
  void OnResetTournamentButton();
  void BackToMainScreen();

  // The league after an auction.
  void SetupAuction();
  void ResetAuctionTournamentData();
  /// Another auction has made new squads: forgets the league of the old ones, and how they were edited.
  void dropAuctionLeague();

 private:
  void open(std::unique_ptr<Tournament> tournament);
  /// Of the tournament in play. A guest who signed in took it with him.
  std::filesystem::path ownSave();

  /// Who opened the tournament in play. He keeps it when somebody else signs in before it is saved.
  std::string userId_;
  std::optional<Tournament> beforeLastMatch_;
};

inline TournamentHandler& tournaments() { return *TournamentHandler::instance; }
/// The one in play.
inline TournamentHandler::Tournament& tournament() { return *tournaments().currentTournament; }
