#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/global.hpp"
#include "modes/tour/custom_tour.hpp"

class UserProfile;
struct Trophy;

/// Owns the custom tour: its series, what a result means for them, and the save that each user has.
class CustomTourManager {
 public:
  using Series = CustomTour::Series;

  static inline engine::Global<CustomTourManager> ctm;

  /// True while the player is on the tour's screens or in one of its matches.
  bool isUserPlayingCustomTour = false;
  CustomToursData ctd;
  /// The tour in play. Its list of series is empty while there is none.
  CustomTour customTour;
  /// The series that the player has opened, an element of `customTour.customSeries`; null if none.
  Series selectedSeries;
  /// The series offered for a new tour: one-day, T20 and Test.
  std::vector<CustomSeriesConfig> defaultCustomSeriesConfig = getDefaultSeriesConfig();

  CustomTourManager();

  static std::vector<CustomSeriesConfig> getDefaultSeriesConfig();
  /// Takes the series on offer from the fetched configuration. The game's own stand in for any that is missing or
  /// wrong.
  void arrangeSeriesConfig();
  bool hasTour() const { return !customTour.customSeries.empty(); }

  // Saves. The path is that of the user whose tour is loaded.
  std::filesystem::path Filepath() const { return filepathOf(userId_); }
  void loadSavedTourData(bool CalledFromLogout);
  void saveCustomTour(const std::filesystem::path& fileName);
  /// Moves a tour that an older version of the game kept in the preferences to its file.
  void HandleOldPrefSystem();
  void OnSetProfile(const std::shared_ptr<UserProfile>& currentProfile,
                    const std::shared_ptr<UserProfile>& lastloggedInProfile, bool onLogout);
  /// Called when the menu opens: loads the tour of a player who signed in during a match. False if nobody did.
  bool catchUpWithProfile();

  // A new tour.
  void setupTeamInTour(std::string_view yourTeam, std::string_view oppoTeam);
  /// Creates the series. Each index chooses a length from that format's `matchLimit`; -1 leaves the format out.
  void setupSeriesSettings(int odiIndex, int t20Index, int testIndex, bool valid);

  // A series.
  /// Makes a series the selected one, and enters its sides and rules into the match record.
  void openSeries(const Series& cs);
  /// Enters the tour's sides into the match record, with their squads for Tests or for shorter matches.
  void takeSides(bool isTest) const;
  void setupMatchSettings(const Series& cs);
  void updateMatchStatus(const Series& cs, int index, bool isActive, bool isCompleted, bool isLocked);
  /// Enters the result of the series' current match.
  void calculateResult(const Series& cs, bool isMatchTie, bool isMatchDraw, bool isMatchWin);
  bool isTourCompleted() const;
  void unlockSeries(std::string_view gm);
  /// The series that must be finished before this one: the nearest before it that has matches. Null for the first.
  Series seriesBefore(const CustomSeries& cs) const;
  /// Tickets for winning the series, given the matches lost so far.
  static int rewardOf(const CustomSeries& cs);
  /// The prize that the economy pays for the series.
  static Trophy trophyOf(const CustomSeries& cs);
  /// Name of the trophy's sprite.
  static std::string getTrophyImage(const CustomSeries& cs);

  // Both ask the player to confirm.
  void deleteSeriesData(const Series& cs);
  void deleteCompleteTour(const std::filesystem::path& fileName, bool goToMenu);
  void deleteCompleteTourWithoutPopup(const std::filesystem::path& fileName, bool goToMenu);
  void DeleteCurrentTour();
  void GoToMainMenu();
  void startNewTourWithoutPopup() { deleteCompleteTourWithoutPopup(Filepath(), true); }

 private:
  struct ProfileChange {
    std::shared_ptr<UserProfile> last;
    bool onLogout;
  };

  static std::filesystem::path filepathOf(std::string_view userId);
  void changeProfile(const ProfileChange& change);
  /// Puts `cs` in place of the tour's series of the same format. False if the tour has none.
  bool keep(const Series& cs);
  void endSeries(CustomSeries& series);
  void forfeit(const Series& cs);
  /// Ends a series: its matches that are left count as lost. If it is won all the same, the player gets its prize.
  void concede(const Series& cs);
  /// Does so for a series that is won already, because the tour ends.
  void concedeWonSeries();
  /// Deletes the match of this tour that may be saved.
  void deleteSavedMatch() const;
  void calculateAndSendTourStartEvent() const;
  void calculateAndSendTourEndEvent() const;

  std::string userId_;
  std::optional<ProfileChange> openChange_;
};

inline CustomTourManager& tours() { return *CustomTourManager::ctm; }
