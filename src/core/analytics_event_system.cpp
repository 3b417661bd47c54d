#include "core/analytics_event_system.hpp"

#include <array>
#include <exception>
#include <functional>
#include <initializer_list>

#include "contests/cash_league_contest_handler.hpp"
#include "core/app_config.hpp"
#include "core/build_settings.hpp"
#include "core/game_profile_manager.hpp"
#include "core/qx_app_config.hpp"
#include "core/user_preferences.hpp"
#include "devtools/testing_manager.hpp"
#include "economy/economy_config.hpp"
#include "engine/dates.hpp"
#include "engine/graphics/quality.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/services_analytics.hpp"
#include "engine/services_player.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "match/match.hpp"
#include "match/team.hpp"
#include "modes/custom_tour_manager.hpp"
#include "modes/tournament_handler.hpp"
#include "shell/game_utility.hpp"
#include "teams/customize_player_data.hpp"

ENGINE_COMPONENT(AnalyticsEventSystem)

engine::Ref<AnalyticsEventSystem> AnalyticsEventSystem::instance;

namespace {

using Text = std::string_view;
using Parameters = AnalyticsEventSystem::Parameters;

std::int64_t sessionStartTime = 0;

struct Parameter {
  Parameter(const char* name, Text value) : name(name), value(value) {}
  Parameter(const char* name, int value) : name(name), value(std::to_string(value)) {}
  const char* name;
  std::string value;
};

/// One event while it is put together. What is added after `send` reaches only the developers' log.
class Event {
 public:
  explicit Event(Text name) : name_(name) {}

  Event& operator()(std::initializer_list<Parameter> added) {
    for (const Parameter& parameter : added) parameters_[parameter.name] = parameter.value;
    return *this;
  }
  Event& operator()(const char* name, auto value) { return (*this)({{name, value}}); }
  /// Left out where there is no text.
  Event& given(const char* parameter, Text value) { return value.empty() ? *this : (*this)(parameter, value); }

  void send() {
    if (!sent_) AnalyticsEventSystem::RegisterEvent(name_, parameters_);
    sent_ = true;
  }
  void log() const { AnalyticsEventSystem::EventDataLog(name_, parameters_); }

 private:
  Text name_;
  Parameters parameters_;
  bool sent_ = false;
};

using Fill = std::function<void(Event&)>;

/// Builds, sends and logs one event. Whatever goes wrong stays here.
void report(Text name, Text before, Text after, const Fill& fill) {
  try {
    Event event(name);
    fill(event);
    event.send();
    event.log();
  } catch (const std::exception& problem) {
    engine::logInfo(std::string(before) + std::string(after) + problem.what());
  }
}
void reportBare(Text name, Text label, const Fill& fill) {
  report(name, "Exception in <b>" + std::string(label), "</b> : ", fill);
}
void reportFirst(Text name, Text label, const Fill& fill) {
  reportBare(name, label, [&](Event& e) { fill(e("app_version", AnalyticsEventSystem::getCurrentAppVersion())); });
}
/// The same with the other form of the line about a failure, and the event's own name in it.
void reportSecond(Text name, const Fill& fill, Text label = {}) {
  report(name, "Exception in : " + std::string(label.empty() ? name : label), "   ",
         [&](Event& e) { fill(e("app_version", AnalyticsEventSystem::getCurrentAppVersion())); });
}

Text yesNo(bool yes) { return yes ? "Yes" : "No"; }
Text trueFalse(bool value) { return value ? "True" : "False"; }
Text onOff(bool on) { return on ? "On" : "Off"; }
Text connection() { return GameUtility::IsInternetAvailable() ? "Online" : "Offline"; }
Text botOrUser(bool bot) { return bot ? "bot" : "user"; }
Text isLocalConfig() { return trueFalse(QxAppConfig::config->configType == "Default"); }
Text userType() {
  const auto& manager = GameProfileManager::instance;
  return !manager || !manager->currentUser || manager->currentUser->IsOrphanUser() ? "guest" : "registered";
}

/// True once for each key on this device; what waits for the tutorial leaves the key alone while that runs.
bool isFirst(const char* key, bool waitsForTutorial = false) {
  if (waitsForTutorial && UserPreferences::p->IsFTUE()) return false;
  if (engine::preferences::getInt(key, 1) != 1) return false;
  engine::preferences::set(key, 0);
  return true;
}
void markFirst(Event& e, const char* key, bool waitsForTutorial = false) {
  if (isFirst(key, waitsForTutorial)) e("Is_First_Time", "True");
}
void addPlayer(Event& e) {
  if (engine::player::isSignedIn()) e({{"GP_Username", engine::player::name()}, {"GP_Userid", engine::player::id()}});
}
void addLevel(Event& e, Text typeOfMatch, Text level, bool isRetried) {
  if (typeOfMatch == "KovaJourney") e({{"ZJ_Level", level}, {"ZJ_Retry", yesNo(isRetried)}});
}

/// Throws where there is no match, which its event then tells.
Match& match() {
  if (!Match::mmd || !Match::mmd->yourTeam || !Match::mmd->opponentTeam) throw std::runtime_error("there is no match");
  return *Match::mmd;
}

}  // namespace

std::string_view nameOf(MenuButtonsName button) {
  constexpr std::array<Text, 15> kNames = {
      "None",       "WTC",  "CustomTour", "ZCL",     "KovaCareer",  "LiveEvent",       "TestMatch",   "Quick",
      "Tournament", "Bags", "PVP",        "Auction", "KovaJourney", "Multiplayer1vs1", "GreedyNative"};
  return kNames.at(static_cast<std::size_t>(button));
}
std::string_view nameOf(MpScreenNames screen) {
  constexpr std::array<Text, 9> kNames = {"OverSelection",   "Matchmaking",      "TeamSelection",
                                          "EditSquadScreen", "StadiumSelection", "ModeSelection",
                                          "JoinRoom",        "CreateRoom",       "None"};
  return kNames.at(static_cast<std::size_t>(screen));
}
std::string_view nameOf(SharePoint point) {
  constexpr std::array<Text, 5> kNames = {"FIRST_SCORE", "TOP_3", "HIGHSCORE", "CASH_WIN", "HOF_3"};
  return kNames.at(static_cast<std::size_t>(point));
}

// The service.

void AnalyticsEventSystem::start() {
  installationSource = "Desktop";
  appVersion = getCurrentAppVersion();
  sessionStartTime = engine::time::localTicks();
}

std::string AnalyticsEventSystem::getCurrentAppVersion() { return BuildSettings::get().appVersion; }

std::string AnalyticsEventSystem::GetTypeOfMatch() {
  if (!GameUtility::IsGameSceneRunning() || !Match::mmd) return {};
  return std::string(nameOf(Match::mmd->GetCurrentGameMode()));
}

std::string AnalyticsEventSystem::GetCurrentControls() {
  constexpr std::array<Text, 6> kNames = {
      "", "Classic", "Classic_Hybrid", "Classic_Pro", "Joystick_Pro", "Joystick_Master"};
  const auto controls = static_cast<std::size_t>(UserPreferences::p->GetControlsInUse());
  if (controls >= 1 && controls < kNames.size()) controlScheme = kNames[controls];
  return controlScheme;
}

void AnalyticsEventSystem::RegisterEvent(Text eventName, const Parameters& parameters) {
  engine::analytics::logEvent(eventName, parameters);
}

void AnalyticsEventSystem::EventDataLog(Text eventName, const Parameters& parameters) {
  if (!TestingManager::isLoggingEnable()) return;
  engine::logInfo("Registering Event - " + std::string(eventName) + "</color>");
  for (const auto& [name, value] : parameters) engine::logInfo(name + " : " + value);
}

bool AnalyticsEventSystem::IsInstalledThroughReferral(Text googleId) {
  return engine::preferences::getInt("referredInstall" + std::string(googleId), 0) == 1;
}
void AnalyticsEventSystem::setReferredInstall(Text googleId, int val) {
  engine::preferences::set("referredInstall" + std::string(googleId), val);
}

// Sessions and matches.

void AnalyticsEventSystem::TDStart_session() {
  reportFirst("Start_Session", "Start_session", [](Event& e) {
    sessionStartTime = engine::time::localTicks();
    didPLayerChangeControlScheme = false;
    e("user_connection", connection());
  });
}

void AnalyticsEventSystem::TDEnd_Session(Text pageBeforeExit, Text adImpact) {
  reportFirst("End_Session", "End_Session", [&](Event& e) {
    const double seconds =
        static_cast<double>(engine::time::localTicks() - sessionStartTime) / engine::dates::kTicksPerSecond;
    e({{"session_Time", engine::text::number(seconds)},
       {"previous_page_of_user_before_exit", pageBeforeExit},
       {"Ad_Impact", adImpact},
       {"DidplayerChangeControlScheme", yesNo(didPLayerChangeControlScheme)},
       {"ControlScheme", GetCurrentControls()}});
  });
}

void AnalyticsEventSystem::MatchStart(Text typeOfMatch, Text tournamentId, Text customTourId, Text pvpvLeagueName,
                                      const ZCLMatchEventAttributes* cashLegueData, bool isZJRetriedMatch,
                                      Text levelZJ) {
  try {
    const Match& m = match();
    const Mode mode = m.gameMode->mode;
    const MatchStartEvent data{
        .batting_bowling = std::string(nameOf(mode)),
        .user_team = m.yourTeam->fullName,
        .opp_team = m.opponentTeam->fullName,
        .overs = std::to_string(m.noOfOvers),
        .typeOfMatch = std::string(typeOfMatch),
        .match_id = m.matchUniqueKey,
        .GameMode = mode == Mode::FULLGAME ? "Full_Match"
                    : mode == Mode::TEST   ? "Test"
                                           : "Batting_Only",
        .Difficulty = m.difficulty == "EASY"     ? "Easy"
                      : m.difficulty == "MEDIUM" ? "Medium"
                                                 : "Hard",
        .Stadium = m.SelectedStadiumInMatch.displayName,
        .Pitch = m.stadiumPitchCondition.camelCase,
        .MatchCondition = m.stadiumMatchCondition.camelCase,
    };
    TDMatch_start(data, tournamentId, customTourId, pvpvLeagueName, cashLegueData, isZJRetriedMatch, levelZJ);
    lastPlayedMatchType = typeOfMatch;
  } catch (const std::exception& problem) {
    engine::logInfo("Exception in <b>match Start </b> : " + std::string(problem.what()));
  }
}

void AnalyticsEventSystem::TDMatch_start(const MatchStartEvent& data, Text tournamentId, Text customTourId,
                                         Text League_Name, const ZCLMatchEventAttributes* contest,
                                         bool isZJRetriedMatch, Text levelZJ) {
  reportBare("Match_start", "TDMatch_Start", [&](Event& e) {
    const std::string controls = GetCurrentControls();
    const Text edited = yesNo(CustomizePlayerData::cpd && CustomizePlayerData::cpd->isTeamEdited);
    markFirst(e, "First_Mathc_Start", true);
    e({{"app_version", getCurrentAppVersion()},
       {"Batting_Bowling", data.batting_bowling},
       {"user_team", data.user_team},
       {"opp_team", data.opp_team},
       {"Overs", data.overs},
       {"Type_Of_Match", data.typeOfMatch},
       {"ControlScheme", controls},
       {"match_id", data.match_id}});
    if (contest) e("Retry_Match", yesNo(contest->isRetryMatch));
    e({{"Graphics_Setting", engine::quality().name},
       {"Stadium", data.Stadium},
       {"Pitch", data.Pitch},
       {"Match_Condition", data.MatchCondition},
       {"Edited_Team", edited},
       {"user_connection", connection()}});
    e.send();

    e({{"Difficulty", data.Difficulty},
       {"Game_Mode", data.GameMode},
       {"Is_Local_QXConfig", isLocalConfig()},
       {"Edited_Team", edited}});
    addPlayer(e);
    if (contest && data.typeOfMatch == "ZCL") {
      e("ZCL_ContestPrizePool", contest->ContestPrizePool);
      if (contest->LastContestRank > 0) e("ZCL_LastContestRank", contest->LastContestRank);
      e({{"ZCL_CampaignName", contest->CampaignName}, {"ZCL_Wallet_Balance", contest->WalletBalance}});
    }
    e.given("Tournament_ID", tournamentId).given("Tour_ID", customTourId).given("League_Name", League_Name);
    addLevel(e, data.typeOfMatch, levelZJ, isZJRetriedMatch);
  });
}

void AnalyticsEventSystem::TDMatch_End(const MatchEndEvent& data, Text tournamentId, Text customTourId,
                                       Text League_Name, bool isZJRetriedMatch, Text levelZJ, Text endReason) {
  reportFirst("Match_End", "TMatch_End", [&](Event& e) {
    GetCurrentControls();
    e({{"action", data.result},
       {"runs", data.runs},
       {"difficulty", data.difficulty},
       {"balls_faced", data.balls_faced},
       {"Number_of_4_Runs", data.no_4},
       {"Number_of_6_Runs", data.no_6},
       {"user_team", data.playerTeam},
       {"opp_team", data.aiTeam},
       {"total_Overs", data.totalOvers},
       {"Type_Of_Match", data.typeOfMatch},
       {"match_id", data.match_id}});
    markFirst(e, "First_Mathc_End", true);
    addPlayer(e);
    if (Match::mmd && Match::mmd->isMP()) e("matchend_state", endReason);
    e("user_connection", connection());
    e.send();

    e({{"Number_of_2_Runs", data.no_2},
       {"Number_of_1_Runs", data.no_1},
       {"Number_of_3_or_more_Runs", data.no_3_more},
       {"Up_Shots_Count", data.upShots},
       {"Down_Shots_Count", data.downShots},
       {"Left_Shots_Count", data.leftShots},
       {"Right_Shots_Count", data.rightShots}});
    e({{"Player_Wickets", match().yourTeam->getTotalWicketsFallenInAllInnings()},
       {"AI_Wickets", match().opponentTeam->getTotalWicketsFallenInAllInnings()}});
    e.given("Tournament_ID", tournamentId).given("Tour_ID", customTourId).given("League_Name", League_Name);
    addLevel(e, data.typeOfMatch, levelZJ, isZJRetriedMatch);
  });
}

void AnalyticsEventSystem::PauseEvent(Text action, Text match_id, bool isZJRetriedMatch, Text levelZJ) {
  reportFirst("Pause", "PauseEvent", [&](Event& e) {
    const Team& team = *match().yourTeam;
    const std::string typeOfMatch = GetTypeOfMatch();
    e({{"action", action},
       {"balls_faced", team.getTotalBallsFacedAllInnings()},
       {"Number_of_4_Runs", team.getTotal4sInAllInnings()},
       {"Number_of_6_Runs", team.getTotal6sInAllInnings()},
       {"Runs", team.getTotalRunsScoredInAllInnings()}});
    addPlayer(e);
    e({{"Type_Of_Match", typeOfMatch}, {"match_id", match_id}, {"user_connection", connection()}});
    e.send();

    const Team::Aggregates shots = team.getAggregatesInAllInnings();
    e({{"Number_of_2_Runs", shots.doubles},
       {"Number_of_1_Runs", shots.singles},
       {"Number_of_3_or_more_Runs", shots.triplesAndMore},
       {"Up_Shots_Count", shots.up},
       {"Down_Shots_Count", shots.down},
       {"Left_Shots_Count", shots.left},
       {"Right_Shots_Count", shots.right}});
    e({{"Player_Wickets", team.getTotalWicketsFallenInAllInnings()},
       {"AI_Wickets", match().opponentTeam->getTotalWicketsFallenInAllInnings()}});
    const auto* tournament = TournamentHandler::instance->currentTournament;
    if (typeOfMatch == "Tournament" && tournament) e("Tournament_ID", tournament->tournamentName);
    if (typeOfMatch == "CustomTour") e("Tournament_ID", CustomTourManager::ctm->customTour.tourId);
    if (typeOfMatch == "ZCL" && CashLeagueContestHandler::instance)
      e("ZCL_CampaignName", CashLeagueContestHandler::instance->currentSelectedContest.campaignName);
    addLevel(e, typeOfMatch, levelZJ, isZJRetriedMatch);
  });
}

void AnalyticsEventSystem::Test_Match_start(Text overs, Text difficulty, Text user_team, Text opp_team, Text match_id) {
  reportFirst("Test_Match_start", "Test match start", [&](Event& e) {
    e({{"Overs", overs},
       {"difficulty", difficulty},
       {"user_team", user_team},
       {"opponent_Team", opp_team},
       {"match_id", match_id}});
    markFirst(e, "first_Test_Match_Start", true);
  });
}

void AnalyticsEventSystem::Test_Match_Inning(Text action, Text which_inning, Text which_day, Text runs, Text overs,
                                             Text difficulty, Text user_team, Text opp_team) {
  reportFirst("Test_Match_Inning", "Test_Match_Inning", [&](Event& e) {
    e({{"action", action},
       {"which_inning", which_inning},
       {"which_day", which_day},
       {"runs", runs},
       {"Overs", overs},
       {"difficulty", difficulty},
       {"user_team", user_team},
       {"opp_team", opp_team}});
    markFirst(e, "first_Test_Match_Inning");
  });
}

void AnalyticsEventSystem::Test_Match_End(Text result, Text runs, Text totalOvers, Text overs_completed,
                                          Text difficulty, Text playerTeam, Text aiTeam, Text match_id) {
  reportFirst("Test_Match_End", "Test_Match_End", [&](Event& e) {
    e({{"action", result},
       {"runs", runs},
       {"total_Overs", totalOvers},
       {"overs_Completed", overs_completed},
       {"difficulty", difficulty},
       {"user_team", playerTeam},
       {"opponent_team", aiTeam},
       {"match_id", match_id}});
    markFirst(e, "Test_First_Match_End", true);
  });
}

void AnalyticsEventSystem::FieldingEvent(Text FieldingSelected, Text noOfFieldingChangesinThisMatch, Text action,
                                         Text match_id) {
  reportSecond("Fielding", [&](Event& e) {
    e({{"FieldingSelected", FieldingSelected},
       {"FieldingChangesinThisMatch", noOfFieldingChangesinThisMatch},
       {"action", action},
       {"match_id", match_id}});
  });
}

// App, menus and settings.

void AnalyticsEventSystem::Splash_Screen(Text action) {
  reportFirst("Splash_Screen", "Splash_Screen", [&](Event& e) {
    e.given("installation_Source", installationSource);
    e({{"user_connection", connection()}, {"action", action}});
  });
}

void AnalyticsEventSystem::Google_play_services(Text action, Text type, Text location, Text failureReason) {
  reportFirst("Google_play_services", "Googleplay services", [&](Event& e) {
    e({{"action", action}, {"type", type}, {"location", location}}).given("failure_reason", failureReason);
  });
}

void AnalyticsEventSystem::TD_Tutorial(Text action) {
  reportFirst("Tutorial", "Tutorial", [&](Event& e) { e("action", action); });
}

void AnalyticsEventSystem::TDHomescreen(Text action) {
  reportFirst("Homescreen", "Home_Screen", [&](Event& e) {
    e("action", action);
    markFirst(e, "TDFirstHomescreen");
    e({{"user_type", userType()}, {"user_connection", connection()}});
  });
}

void AnalyticsEventSystem::GameSettings(bool isGraphicsUpdated) {
  reportSecond("Game_Settings", [&](Event& e) {
    UserPreferences& settings = *UserPreferences::p;
    e({{"Graphics_Setting", engine::quality().name},
       {"Is_Graphics_Updated", yesNo(isGraphicsUpdated)},
       {"Controls", GetCurrentControls()},
       {"Replay", onOff(settings.IsReplayActive())},
       {"Sound", onOff(settings.IsSoundActive())},
       {"Commentary", settings.IsEnglishActive() ? "English" : "Hindi"}});
  });
}

void AnalyticsEventSystem::StadiumScreenEvent() {
  report("Stadium_Screen", "Exception in <b>Stadium_Screen_Event", "<b> : ", [](Event& e) {
    e({{"user_connection", connection()},
       {"user_type", userType()},
       {"game_mode", nameOf(match().GetCurrentGameMode())},
       {"app_version", appVersion}});
  });
}

// Ads and economy.

void AnalyticsEventSystem::AdsEvent(Text adType, Text action, Text ad_network, Text ad_location, Text failedReason,
                                    Text adSourceName) {
  reportBare("Ads_Event", "Ads_Event", [&](Event& e) {
    e({{"app_version", appVersion},
       {"user_connection", connection()},
       {"action", action},
       {"ad_type", adType},
       {"ad_network", ad_network},
       {"ad_source_name", adSourceName},
       {"ad_location", ad_location}});
    if (failedReason != "None") e("Fail_Reason", failedReason);
    if (GameUtility::IsGameSceneRunning())
      e({{"Type_Of_Match", GetTypeOfMatch()}, {"match_id", match().matchUniqueKey}});
  });
}

void AnalyticsEventSystem::Economy_Store(Text txn_source, Text txn_type, Text item_name, Text amount, Text currency) {
  reportFirst("Economy_Store", "Store_Screen", [&](Event& e) {
    e({{"economy_config_version", EconomyConfig::version},
       {"txn_source", txn_source},
       {"txn_type", txn_type},
       {"item_name", item_name},
       {"amount", amount},
       {"currency", currency}});
  });
}

void AnalyticsEventSystem::Economy_Resources(Text flowType, Text itemType, Text itemSource, Text amount,
                                             Text resourceCurrency, Text itemname, Text matchId,
                                             bool addTicketCapacity) {
  reportFirst("Economy_Resources", "Economy_Resources", [&](Event& e) {
    e({{"economy_config_version", EconomyConfig::version},
       {"flow_type", flowType},
       {"item_type", itemType},
       {"item_source", itemSource}});
    e.given("item_name", itemname);
    e({{"amount", amount}, {"resource_currency", resourceCurrency}});
    if (addTicketCapacity) {
      const UserProfile& profile = *GameProfileManager::instance->currentUser;
      e({{"total_slot_capacity", profile.ticketSlots},
         {"free_slot_capacity", profile.ticketSlots - profile.Tickets()}});
    }
    e.given("match_id", matchId).given("Type_Of_Match", GetTypeOfMatch());
  });
}

// Tournaments and tours.

void AnalyticsEventSystem::Tournament_Start(Text tourId, bool isPurchased, Text tourName, Text userTeam,
                                            Text totalOvers, Text difficulty) {
  reportFirst("Tournament_Start", "Tournament_Start", [&](Event& e) {
    e({{"Tournament_ID", tourId},
       {"Unlock_Method", isPurchased ? "Tickets" : "Gameplay"},
       {"Tournament_Name", tourName},
       {"user_team", userTeam},
       {"Overs", totalOvers},
       {"Difficulty", difficulty},
       {"user_connection", connection()}});
    e.send();
    e("Is_Local_QXConfig", isLocalConfig());
  });
}

void AnalyticsEventSystem::Tournament_End(Text tourId, Text tourName, Text tResult, Text tMatchesPlayed,
                                          Text tMatchesRemaining, Text isAbandoned, Text currentStage,
                                          Text lastMatchResult) {
  reportFirst("Tournament_End", "Tournament_End", [&](Event& e) {
    e({{"Tournament_ID", tourId},
       {"Tournament_Name", tourName},
       {"Tournament_Result", tResult},
       {"Matches_Played", tMatchesPlayed},
       {"Matches_Remaining", tMatchesRemaining},
       {"Is_Abandoned", isAbandoned},
       {"Tournament_Stage", currentStage},
       {"Last_Match_Result", lastMatchResult},
       {"user_connection", connection()}});
    e.send();
    e("Is_Local_QXConfig", isLocalConfig());
  });
}

void AnalyticsEventSystem::TDCustom_Tour_Start(Text Tour_ID, Text user_team, Text opp_team, Text ODI_Matches,
                                               Text T20_Matches, Text Test_Matches) {
  reportFirst("Custom_Tour_Start", "Custom_Tour_Start", [&](Event& e) {
    e({{"Tour_ID", Tour_ID},
       {"user_team", user_team},
       {"opp_team", opp_team},
       {"ODI_Matches", ODI_Matches},
       {"T20_Matches", T20_Matches},
       {"Test_Matches", Test_Matches},
       {"user_connection", connection()}});
    e.send();
    e("Is_Local_QXConfig", isLocalConfig());
  });
}

void AnalyticsEventSystem::TDCustom_Tour_End(Text Tour_ID, Text ODI_Matches_Won, Text T20_Matches_Won,
                                             Text Test_Matches_Won, Text ODI_Series_Result, Text T20_Series_Result,
                                             Text Test_Series_Result, Text Is_ODI_Abandoned, Text Is_T20_Abandoned,
                                             Text Is_Test_Abandoned, Text Is_Tour_Abandoned) {
  reportFirst("Custom_Tour_End", "Custom_Tour_End", [&](Event& e) {
    e({{"Tour_ID", Tour_ID},
       {"ODI_Matches_Won", ODI_Matches_Won},
       {"T20_Matches_Won", T20_Matches_Won},
       {"Test_Matches_Won", Test_Matches_Won},
       {"ODI_Series_Result", ODI_Series_Result},
       {"T20_Series_Result", T20_Series_Result},
       {"Test_Series_Result", Test_Series_Result},
       {"Is_ODI_Abandoned", Is_ODI_Abandoned},
       {"Is_T20_Abandoned", Is_T20_Abandoned},
       {"Is_Test_Abandoned", Is_Test_Abandoned},
       {"Is_Tour_Abandoned", Is_Tour_Abandoned},
       {"Is_First_Time", "True"},
       {"user_connection", connection()}});
    e.send();
    e("Is_Local_QXConfig", isLocalConfig());
  });
}

// The card mode.

void AnalyticsEventSystem::KovaCareer_FTUE(bool Add_Batsman, bool Add_Bowler, bool Add_AllRounder,
                                           bool Add_WicketKeeper, bool Add_Captain, bool Swap_Player,
                                           bool Swap_WicketKeeper, bool Save_Team, bool View_Welcome) {
  reportSecond("KovaCareer_FTUE", [&](Event& e) {
    const auto state = [](bool done) -> Text { return done ? "done" : "pending"; };
    e({{"user_connection", connection()},
       {"Add_Batsman", state(Add_Batsman)},
       {"Add_Bowler", state(Add_Bowler)},
       {"Add_AllRounder", state(Add_AllRounder)},
       {"Add_WicketKeeper", state(Add_WicketKeeper)},
       {"Add_Captain", state(Add_Captain)},
       {"Swap_Player", state(Swap_Player)},
       {"Swap_WicketKeeper", state(Swap_WicketKeeper)},
       {"Save_Team", state(Save_Team)},
       {"View_Welcome", state(View_Welcome)}});
  });
}

void AnalyticsEventSystem::KovaCareer_TeamCreation(bool Is_Team_Updated, bool Is_Captain_Updated,
                                                   bool Is_BattingOrder_Updated, bool Is_Data_Saved,
                                                   int Gold_Cards_Selected, int Common_Cards_Selected) {
  reportSecond("KovaCareer_TeamCreation", [&](Event& e) {
    const auto state = [](bool yes) -> Text { return yes ? "yes" : "no"; };
    e({{"Is_Team_Updated", state(Is_Team_Updated)},
       {"Is_Captain_Updated", state(Is_Captain_Updated)},
       {"Is_BattingOrder_Updated", state(Is_BattingOrder_Updated)},
       {"Is_Data_Saved", state(Is_Data_Saved)},
       {"Gold_Cards_Selected", Gold_Cards_Selected},
       {"Common_Cards_Selected", Common_Cards_Selected}});
  });
}

void AnalyticsEventSystem::KovaCareer_CardUpgrade(int Coins_Count, int Stars_Count, Text Card_Type,
                                                  int Current_Card_Level, Text Card_Role) {
  reportSecond("KovaCareer_CardUpgrade", [&](Event& e) {
    e({{"Coins_Count", Coins_Count},
       {"Stars_Count", Stars_Count},
       {"Card_Type", Card_Type},
       {"Current_Card_Level", Current_Card_Level},
       {"Card_Role", Card_Role}});
  });
}

void AnalyticsEventSystem::KovaCareer_BagDrop(CricketBagIds bagId, bool isProBagEmpty, bool isChampionBagEmpty,
                                              bool isStarBagEmpty) {
  reportSecond("KovaCareer_Bagdrop", [&](Event& e) {
    const auto slot = [](bool empty) -> Text { return empty ? "Empty" : "Full"; };
    const Text bag = bagId == CricketBagIds::championbag ? "champion_bag"
                     : bagId == CricketBagIds::starbag   ? "star_bag"
                                                         : "pro_bag";
    e({{"Type_Of_Match", GetTypeOfMatch()},
       {"Bag_Type", bag},
       {"Pro_Bag_Slot", slot(isProBagEmpty)},
       {"Champion_Bag_Slot", slot(isChampionBagEmpty)},
       {"Star_Bag_Slot", slot(isStarBagEmpty)}});
  });
}

// The cash league.

void AnalyticsEventSystem::ZCLHomescreen(Text action, bool isReferred) {
  reportSecond("ZCL_Homescreen", [&](Event& e) {
    e("action", action);
    if (isReferred) e("Is_Referred", "True");
    markFirst(e, "TDFirstZCLHomescreen");
  });
}
void AnalyticsEventSystem::ZCLLockUsage(Text action) {
  reportSecond("ZCL_Lock_Usage", [&](Event& e) {
    e("action", action);
    markFirst(e, "TDFirstZCLLockPanel");
  });
}
void AnalyticsEventSystem::ZCLWallet(Text action) {
  reportSecond("ZCL_Wallet", [&](Event& e) { e("action", action); });
}
void AnalyticsEventSystem::ZCLWalletPinCheck(Text currentBalance, bool isPinValidated, bool isPinRecovery,
                                             bool onPinCallback) {
  reportSecond("ZCL_Wallet_PIN_Check", [&](Event& e) {
    e("Wallet_Balance", currentBalance);
    if (onPinCallback)
      e("PIN_Validation", trueFalse(isPinValidated));
    else
      e("PIN_Recovery", trueFalse(isPinRecovery));
  });
}
void AnalyticsEventSystem::ZCLWalletWithdrawal(Text action, Text currentBalance, Text withdrawalMethod) {
  reportSecond("ZCL_Wallet_Withdrawal", [&](Event& e) {
    e({{"action", action}, {"Wallet_Balance", currentBalance}, {"Withdrawal_Method", withdrawalMethod}});
  });
}
void AnalyticsEventSystem::ZCLReferralSent(Text ReferralSuccess, Text ReferralReward) {
  reportSecond("ZCL_Referral_Sent",
               [&](Event& e) { e({{"Referral_Success", ReferralSuccess}, {"Referral_Reward", ReferralReward}}); });
}

// Sharing, rating and failures.

void AnalyticsEventSystem::SocialSharing(Text ShareMedia, Text ShareMoment) {
  reportSecond("Social_Sharing", [&](Event& e) {
    e({{"Share_Moment", ShareMoment},
       {"Share_Media", ShareMedia},
       {"Type_Of_Match", GameUtility::IsGameSceneRunning() ? GetTypeOfMatch() : lastPlayedMatchType}});
  });
}
void AnalyticsEventSystem::ReviewRating(Text action, Text matchId, int rating) {
  reportSecond("Review_Rating", [&](Event& e) {
    e({{"Action", action}, {"match_id", matchId}, {"Rating", rating}}).given("Type_Of_Match", GetTypeOfMatch());
  });
}
void AnalyticsEventSystem::FailureDetection(Text source, Text type) {
  reportSecond("Failure_Detection", [&](Event& e) { e({{"Source", source}, {"Type", type}}); });
}

// The auction.

void AnalyticsEventSystem::AuctionResume(Text action) {
  reportSecond("Auction_Resume", [&](Event& e) { e("action", action); });
}
void AnalyticsEventSystem::AuctionDashboard(Text action, Text user_team) {
  reportSecond("Auction_Resume", [&](Event& e) { e({{"user_team", user_team}, {"action", action}}); });
}
void AnalyticsEventSystem::AuctionCenter(Text action) {
  reportSecond("Auction_Center", [&](Event& e) { e("action", action); });
}
void AnalyticsEventSystem::AuctionEnd(Text action, Text wallet_status, Text squad_status) {
  reportSecond("Auction_End", [&](Event& e) {
    e({{"action", action}, {"wallet_status", wallet_status}, {"squad_status", squad_status}});
  });
}
void AnalyticsEventSystem::AuctionPause(Text action) {
  reportSecond("Auction_Pause", [&](Event& e) { e("action", action); });
}

// Realtime matches.

void AnalyticsEventSystem::MpMatchmaking(Text state, Text mode, Text pingSpeed, bool isOpponentBot, int selectedOvers,
                                         int matchmaking_time, Text matchId, Text failureReason, Text roomAction) {
  reportSecond("Mp_Matchmaking", [&](Event& e) {
    e({{"ping_speed", pingSpeed},
       {"mode", mode},
       {"overs", selectedOvers},
       {"state", state},
       {"match_id", matchId},
       {"room_action", roomAction}});
    if (state != "started")
      e({{"opponent_type", botOrUser(isOpponentBot)}, {"matchmaking_time", matchmaking_time}})
          .given("failure_reason", failureReason);
  });
}
void AnalyticsEventSystem::MpMenuscreen(MpScreenNames screenName, Text mode, Text pingSpeed, Text matchId,
                                        bool isOpponentBot, Text userTeam, Text opponentTeam, Text roomType) {
  reportSecond("Mp_Menuscreen", [&](Event& e) {
    if (pingSpeed != "0") e("ping_speed", pingSpeed);
    e("mode", mode);
    if (screenName != MpScreenNames::OverSelection) e("opponent_type", botOrUser(isOpponentBot));
    e("screen_name", nameOf(screenName)).given("user_team", userTeam).given("opp_team", opponentTeam);
    e({{"match_id", matchId}, {"room_action", roomType}});
  });
}
void AnalyticsEventSystem::MpHomeScreen(Text action) {
  reportSecond("Mp_Homescreen", [&](Event& e) { e({{"action", action}, {"user_connection", connection()}}); });
}
void AnalyticsEventSystem::MpCutscene(Text cutsceneName, Text mode, Text pingSpeed, bool isOpponentBot, Text action,
                                      Text selectedBowler, Text selectedBatsman, Text tossResult) {
  reportSecond("Mp_Cutscene", [&](Event& e) {
    const Match& m = match();
    e({{"ping_speed", pingSpeed},
       {"mode", mode},
       {"opponent_type", botOrUser(isOpponentBot)},
       {"cutscene_name", cutsceneName},
       {"user_team", m.yourTeam->fullName},
       {"opp_team", m.opponentTeam->fullName},
       {"match_Id", m.matchUniqueKey}});
    e.given("selected_batsman", selectedBatsman).given("selected_bowler", selectedBowler);
    e.given("toss_result", tossResult)("action", action);
  });
}
void AnalyticsEventSystem::MpConnection(Text disconectionReason, Text mode, Text pingSpeed, bool isOpponentBot,
                                        Text mpState, Text matchId, Text state, int reconnectionCount) {
  reportSecond("Mp_Connection", [&](Event& e) {
    e({{"mode", mode},
       {"ping_speed", pingSpeed},
       {"opponent_type", botOrUser(isOpponentBot)},
       {"disconnection_reason", disconectionReason},
       {"state", state},
       {"match_Id", matchId},
       {"mp_state", mpState}});
    if (reconnectionCount > 0) e("reconnection_count", reconnectionCount);
  });
}

std::string SocialMediums::GetMediumName(int socialId) {
  return socialId == 1 ? "Facebook" : socialId == 2 ? "Instagram" : socialId == 3 ? "Tiktok" : "none";
}
std::string SocialMediums::GetMediumURL(int socialId) {
  const BuildSettings& links = BuildSettings::get();
  return socialId == 1   ? links.facebookPage
         : socialId == 2 ? links.instagramPage
         : socialId == 3 ? links.tiktokPage
                         : "none";
}
