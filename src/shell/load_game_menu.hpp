#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/user_profile.hpp"
#include "engine/event.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

class Team;

/// The main menu's controller: brings it up, shows one of its screens at a time, and leads from a button into a match
/// or to the screens of a mode.
class LoadGameMenu : public engine::Single<LoadGameMenu> {
 public:
  using Action = std::function<void()>;

  /// None outside the main menu.
  /// The menu is back on its main screen.
  static inline engine::Event<> OnBackToMenu;

  // Start-up and login; in load_game_menu.cpp.

  /// The update prompt has not been passed yet.
  bool runUpdateAndTutorial = true;
  /// Whoever ends a login calls it, wherever the player is.
  static void loginEnded();
  /// 0 to 3, by the device's memory.
  static int GetRamCategory();
  void GameLoginHandling();
  void beginLogin();
  void UpdateAndTutorial();
  void TutorialHandling();
  void ActivateDailyLoginBonus();
  /// The same where a day has begun since then.
  void showNewDay();
  /// A minute has passed: only the main screen is interrupted by a new day.
  void minutePassed();
  /// Once for each user: drops what older versions kept of auction and tournament.
  void ResetAuction();
  // Nothing outside the menu.
  static void EnableMenuAd();
  static void DisableMenuAd();
  void isNewTournament(int isNew);
  bool isFirstTimeUserTournament() const;

  // Screens; in load_game_menu_screens.cpp. What Escape does on one stands in its file.

  using Screen = engine::Object;
  Screen& mainmenuAnim = anchor("mainMenu");
  Screen& teamSelectionAnim = anchor("teamSelection");
  Screen& playerCustomisationScreen = anchor("playerCustomisation");
  Screen& gameSettingAnim = anchor("gameSettings");
  /// The settings on the way to a match, and those of the main screen.
  Screen& settingScreen = anchor("matchSettings");
  Screen& settingScreenAnim = anchor("settings");
  Screen& selectStadiumScreen = anchor("selectStadium");
  Screen& liveModeScreen = anchor("liveMode");
  Screen& tournamentModeScreen = anchor("tournamentMode");
  Screen& customTourScreen = anchor("customTour");
  /// Stored here by the mode that makes it.
  engine::Ref<Screen> wtcScreen, pvpDashBoardScreen, levelsScreen;

  /// Owners that open a screen of their own store it here.
  engine::Ref<Screen> currentlyVisible;
  /// For the analytics.
  std::string currentScreen;

  /// `currentAnim` counts as the current one, if it is given.
  void ShowScreen(Screen& showAnim, Screen* currentAnim = nullptr);
  void BacktoModeScreen();
  void backFromSettingsButton();
  void getMenuBack();
  void settingButton();
  void loadSetting() { ShowScreen(settingScreen); }
  void OnClickHelp();
  void OnClickFbFollow();
  void OnClickInstaFollow();
  void SoundOn();
  void Soundff();
  void gameExit();
  void LoadHelp();
  void showPlayers() {}

  // From a button to a match; in load_game_menu_match.cpp.

  /// On offer in the team selection.
  std::vector<std::shared_ptr<Team>> teamDataArray;
  int yourTeamIndex = 0;
  int opponentTeamIndex = 0;
  /// Of the mode's choices of overs.
  int oversi = 0;
  int overLimitOfBowler = 0;
  static inline engine::PerGame<int> overNo_ = 0;
  static constexpr std::array diffModes{"EASY", "MEDIUM", "HARD"};
  static inline engine::PerGame<int> diffMode_ = 0;
  static inline engine::PerGame<int> gameMode_ = 1;
  /// Starts the match of a mode that sees to that itself.
  Action selectedAction;
  bool isUserClickOnBattingControl = false;

  void loadQuickMatch();
  void LoadTest();
  void ShowTeamSelectorScreen(int yourDefIndex, int oppDefIndex, bool isLiveEventMode);
  /// -1 where there is none.
  int getTeamIndex(std::string_view name) const;
  int GetTestTeamIndex(std::string_view name) const;
  void loadCustomizePlayerScreen();
  void loadGameSetting(Action BackBtn = {}, Action NextBtn = {}, Screen* CurrentVisibleScreen = nullptr);
  void ShowGameSettingScreen();
  void loadStadiumSelectScreen();
  void backToTeamSel();
  void backFromStadiumOrSettingsScreen(bool backFromStadium);
  void backToCustomizationScreen();
  void backToStadium();
  void SetActionToPlayMatch(Action action) { selectedAction = std::move(action); }
  void loadToMainGame();
  /// One of the mode's choices of overs.
  void takeOvers(int choice);
  void loadOverNxt();
  void loadDiffNxt();
  void loadGameModeNxt();
  /// Yours by its index; the opponent is the one of the last match, at first your arch rival.
  void setDefaultIndexesAndFlags(int index);

  // Entries of the other modes; in load_game_menu_modes.cpp.

  /// The team selection belongs to a live event.
  bool isLiveModeBtnClick = false;
  int yourTeamIndexLiveMode = 0;
  int opponentTeamIndexLiveMode = 0;

  void TournamentModeButton();
  void TournamentAuctionModeButton();
  void customTourButton(bool calledFromGameScene);
  void backFromCustomTour(bool prevScreenTeamSelection);
  void backToTeamFromTourSettings() {}
  void WTCButton();
  void levelCareerButton();
  void gotoZCLDashboard();
  void LiveModeButton();
  void loadLiveEventMode(std::shared_ptr<Team> yourTeam, std::shared_ptr<Team> opponentTeam, std::string_view gameMode);
  void loadLiveEventMode(int yourTeam, int opponentTeam, std::string_view gameMode);

  /// Empties the slots of the card mode's bags.
  static void SetBagDrops();

 private:
  using Profile = std::shared_ptr<UserProfile>;

  void wake() override;
  void start() override;

  void chooseVisualQuality();
  void showFollowButtons();
  void returnToModeInProgress();
  void Instance_OnSetUserProfile(const Profile& profile, const Profile& lastLoggedIn, bool OnLogout);
  void tellWhatTheMatchMissed();
  bool tellOfReset();
  void firstRun();
  void SetPvpFTUE();

  /// What a screen does as it comes up.
  void opened(const Screen& screen);
  void resetToQuick();
  /// Offers the one that was left, if there is one. `chooseSides` begins anew.
  void beginPlainMatch(const std::string& saveKey, const Action& chooseSides);
  void offerAllTeams();
  void showLiveTeams(std::string_view gameMode);

  engine::Object& dailyLoginBonusManager = anchor("dailyLoginBonus");
  engine::ui::Widget& mainMenuAdHolder = widget<engine::ui::Widget>("menuAd");
  /// The calendar waits for the end of a login, and for the main screen: it belongs to whoever is the player then.
  bool ShouldShowDailyLogin = false;
  /// A visit of the menu starts one match.
  bool runOnlyOnce = false;
};

inline LoadGameMenu& menu() { return *LoadGameMenu::instance; }
