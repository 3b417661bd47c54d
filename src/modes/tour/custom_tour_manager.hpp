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

/// Owner of the custom tour: what it is made of, what a result means for it, and the save that each user has.
class CustomTourManager {
 public:
  using Series = CustomTour::Series;

  static inline engine::Global<CustomTourManager> ctm;

  /// The player is among the screens of the mode, or in one of its matches.
  bool isUserPlayingCustomTour = false;
  CustomToursData ctd;
  /// Without series where there is none.
  CustomTour customTour;
  /// What the screens are about; one of the tour's, or none.
  Series selectedSeries;
  /// What a new tour is made of: one-day, T20 and Test.
  std::vector<CustomSeriesConfig> defaultCustomSeriesConfig = getDefaultSeriesConfig();

  CustomTourManager();

  static std::vector<CustomSeriesConfig> getDefaultSeriesConfig();
  /// Takes over what the configuration offers; where it leaves a gap, that of the game's own stands in.
  void arrangeSeriesConfig();
  bool hasTour() const { return !customTour.customSeries.empty(); }

  // The save of whoever owns the tour that is loaded.
  std::filesystem::path Filepath() const { return filepathOf(userId_); }
  void loadSavedTourData(bool CalledFromLogout);
  void saveCustomTour(const std::filesystem::path& fileName);
  /// Older versions kept the tour among the preferences.
  void HandleOldPrefSystem();
  void OnSetProfile(const std::shared_ptr<UserProfile>& currentProfile,
                    const std::shared_ptr<UserProfile>& lastloggedInProfile, bool onLogout);
  /// The menu is back: another player who came in the middle of a match takes over now. False where none did.
  bool catchUpWithProfile();

  // A new tour.
  void setupTeamInTour(std::string_view yourTeam, std::string_view oppoTeam);
  /// Each the chosen position in that format's lengths, or -1 for none.
  void setupSeriesSettings(int odiIndex, int t20Index, int testIndex, bool valid);

  // A series.
  /// The screens are about it now, and the match record has its sides and rules.
  void openSeries(const Series& cs);
  /// Of Tests, or of shorter matches.
  void takeSides(bool isTest) const;
  void setupMatchSettings(const Series& cs);
  void updateMatchStatus(const Series& cs, int index, bool isActive, bool isCompleted, bool isLocked);
  /// Of the current match.
  void calculateResult(const Series& cs, bool isMatchTie, bool isMatchDraw, bool isMatchWin);
  bool isTourCompleted() const;
  void unlockSeries(std::string_view gm);
  /// The nearest one before it that has matches; none for the first.
  Series seriesBefore(const CustomSeries& cs) const;
  /// Tickets for winning it with the losses so far.
  static int rewardOf(const CustomSeries& cs);
  /// Name of the picture.
  static std::string getTrophyImage(const CustomSeries& cs);

  // Both ask first.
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
  /// It takes the place of the tour's own series of its format.
  bool keep(const Series& cs);
  void endSeries(CustomSeries& series);
  void forfeit(const Series& cs);
  void calculateAndSendTourStartEvent() const;
  void calculateAndSendTourEndEvent() const;

  std::string userId_;
  std::optional<ProfileChange> openChange_;
};

inline CustomTourManager& tours() { return *CustomTourManager::ctm; }
