#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/at.hpp"
#include "engine/global.hpp"
#include "engine/per_game.hpp"
#include "modes/championship/wtc_records.hpp"

class Team;

/// Owner of the test championship: its schedule, what a result means for series and standings, the draw of the final,
/// the save on the device and its copy in the cloud. Series without the player's side are drawn up.
class WTCManager {
 public:
  using Series = WTCTour::Series;

  static inline engine::Global<WTCManager> instance;
  /// Where the championship of the last player who signed in is kept among the preferences.
  static inline engine::PerGame<std::string> key = std::string("wtcData");

  // What a championship is made of.
  std::vector<WTCConfig> defaultWTCConfig;
  std::vector<std::string> defaultTeams;
  /// Lengths of a series.
  std::vector<int> allowedMatches;
  int defaultMatchIndex = 0;

  WTCTour wtcTour;
  /// The player is among the screens of the mode, or in one of its matches.
  bool isUserPlayingWTCMode = false;
  /// Somebody has signed in meanwhile. His championship is looked for after the match, or once the mode is left.
  bool isSignInOpen = false;

  WTCManager();

  /// None before the player has chosen one.
  std::shared_ptr<Team> userTeam() const;
  /// The player has a championship to go on with.
  bool hasSaveData() const { return isBegun_ && userTeam(); }
  void begin() { isBegun_ = wtcTour.isTourActive = true; }
  bool hasTour() const { return !wtcTour.wtcSeries.empty(); }

  // The schedule.
  void SetSeriesData();
  /// Marks the player's series, and puts his side first in them.
  void SetUserSeriesInAllSeries();
  /// Draws up all that comes before the player's next series, which is opened.
  void SimulateSeriesData();
  void GenerateFinalSeries();
  /// The last one before the final.
  bool isSecondLastSeries(const WTCSeries& series) const;
  bool isFinal(const WTCSeries& series) const;
  /// "IND v NZL SERIES", the player's side first.
  std::string titleOf(const WTCSeries& series) const;
  /// Every series but the final has been played.
  bool isFinalDrawn() const;
  /// As if nothing had been drawn up: the player may choose another side.
  void undoSchedule();

  // Standings. They are sums over all series, so that nothing counts twice.
  void SetTeamPoints(const WTCSeries& series);
  void SortTeamRanking();
  static int pointsEarned(bool isTie, bool isDraw, bool isWinningTeam, int noOfMatches);
  /// 0 for an unknown one.
  int GetTeamIndex(std::string_view teamName) const;

  // The player's series.
  void setupMatchSettings(const Series& cs);
  void updateMatchStatus(const Series& cs, int index, bool isActive, bool isCompleted, bool isLocked);
  void unlockSeries(int index) { engine::at(wtcTour.wtcSeries, index)->isLocked = false; }
  /// Of the current match. The rates are those of his side and of the other.
  void calculateResult(const Series& cs, double nrrA, double nrrB, bool isMatchTie, bool isMatchDraw, bool isMatchWin);
  bool isTourCompleted();

  // Both ask first.
  void AbandonSeries();
  void deleteCompleteWTC();

  // Saves.
  void loadSavedTourData();
  /// `saveToPlayGames`: worth a copy in the cloud, which is made at the next sign-in.
  void saveWtcTour(bool saveToPlayGames);
  /// Somebody has signed in: his championship takes the place of the one before.
  void takePlayer(std::string_view playerId);
  /// The player has signed out: a guest has a championship of his own, or none.
  void playerLeft();
  /// Takes over the copy that the game services keep under this name, or (saving) writes it.
  void openCloudCopy(std::string_view filename, bool saving);
  /// True where this device is ahead of the saved text.
  bool CheckProgressToReadOrWrite(std::string_view tourinfo) const;
  void cloudCopyMade(bool wasWritten);

 private:
  void readSchedule();
  void keep(const Series& cs);
  /// Plays it without anybody, and counts it.
  void drawUp(WTCSeries& series);
  void Simulate(WTCSeries& series) const;
  /// Counts the series for both sides. The one that has won more matches wins it; none where they are level, but a
  /// final goes to the better run rate then.
  const WTCTeam* SeriesWinner(WTCSeries& series) const;
  void endSeries(WTCSeries& series);
  void forfeit();
  void reset();
  /// A new one where none was saved.
  void replaceTour(std::optional<WTCTour> saved);

  bool isBegun_ = false;
};

inline WTCManager& championship() { return *WTCManager::instance; }
