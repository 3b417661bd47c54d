#include "core/analytics/analytics_event_system.hpp"

#include <array>
#include <exception>

#include "core/analytics/analytics_events.hpp"
#include "core/bag_kinds.hpp"
#include "core/config/build_settings.hpp"
#include "core/debugging/testing_manager.hpp"
#include "core/game_utility.hpp"
#include "core/match_facts.hpp"
#include "core/player/user_preferences.hpp"
#include "engine/dates.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/services_analytics.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"

using namespace analytics;

ENGINE_COMPONENT(AnalyticsEventSystem)

namespace {

std::int64_t sessionStartTime = 0;

/// Sends an event. `values` fill the parameters of its row that stand in quotes, in their order.
template <const AnalyticsEvent& event>
void report(const auto&... values) {
  static_assert(sizeof...(values) == event.valuesNeeded());
  event.report({AnalyticsEvent::Value(values)...});
}

Text onOff(bool on) { return on ? "On" : "Off"; }
Text botOrUser(bool bot) { return bot ? "bot" : "user"; }

/// Collects the facts of a match that starts. Throws where no match is set up.
MatchStartEvent startOfMatch(Text typeOfMatch) {
  const MatchFacts::SetUp match = MatchFacts::setUp().value();
  return {.batting_bowling = match.kind,
          .user_team = match.yourTeam,
          .opp_team = match.opponentTeam,
          .overs = std::to_string(match.noOfOvers),
          .typeOfMatch = std::string(typeOfMatch),
          .match_id = MatchFacts::key(),
          .GameMode = match.kind == "FULLGAME" ? "Full_Match"
                      : match.kind == "TEST"   ? "Test"
                                               : "Batting_Only",
          .Difficulty = match.difficulty == "EASY"     ? "Easy"
                        : match.difficulty == "MEDIUM" ? "Medium"
                                                       : "Hard",
          .Stadium = match.stadium,
          .Pitch = match.pitch,
          .MatchCondition = match.timeOfDay};
}

std::string tournamentInPlay() {
  const std::string type = AnalyticsEventSystem::GetTypeOfMatch();
  return type == "Tournament" || type == "CustomTour" ? MatchFacts::competition() : "";
}
std::string campaignInPlay() {
  return AnalyticsEventSystem::GetTypeOfMatch() == "ZCL" ? MatchFacts::competition() : "";
}

}  // namespace

void AnalyticsEventSystem::start() {
  installationSource = "Desktop";
  appVersion = getCurrentAppVersion();
}

std::string AnalyticsEventSystem::getCurrentAppVersion() { return BuildSettings::get().appVersion; }

std::string AnalyticsEventSystem::GetTypeOfMatch() {
  return GameUtility::IsGameSceneRunning() ? MatchFacts::typeOfMatch() : "";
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
  sessionStartTime = engine::time::localTicks();
  didPLayerChangeControlScheme = false;
  report<kStartSession>();
}

void AnalyticsEventSystem::TDEnd_Session(Text pageBeforeExit, Text adImpact) {
  const double seconds =
      static_cast<double>(engine::time::localTicks() - sessionStartTime) / engine::dates::kTicksPerSecond;
  report<kEndSession>(engine::text::number(seconds), pageBeforeExit, adImpact, yesNo(didPLayerChangeControlScheme),
                      GetCurrentControls());
}

void AnalyticsEventSystem::MatchStart(Text typeOfMatch, Text tournamentId, Text customTourId, Text pvpvLeagueName,
                                      const ZCLMatchEventAttributes* cashLegueData, bool isZJRetriedMatch,
                                      Text levelZJ) {
  try {
    TDMatch_start(startOfMatch(typeOfMatch), tournamentId, customTourId, pvpvLeagueName, cashLegueData,
                  isZJRetriedMatch, levelZJ);
    lastPlayedMatchType = typeOfMatch;
  } catch (const std::exception& problem) {
    engine::logInfo("Exception in <b>match Start </b> : " + std::string(problem.what()));
  }
}

void AnalyticsEventSystem::TDMatch_start(const MatchStartEvent& data, Text tournamentId, Text customTourId,
                                         Text League_Name, const ZCLMatchEventAttributes* contest,
                                         bool isZJRetriedMatch, Text levelZJ) {
  const auto zcl = contest ? *contest : ZCLMatchEventAttributes();
  report<kMatchStart>(data.batting_bowling, data.user_team, data.opp_team, data.overs, data.typeOfMatch,
                      GetCurrentControls(), data.match_id, contest ? yesNo(zcl.isRetryMatch) : "", data.Stadium,
                      data.Pitch, data.MatchCondition, data.Difficulty, data.GameMode, zcl.ContestPrizePool,
                      zcl.LastContestRank, zcl.CampaignName, zcl.WalletBalance, tournamentId, customTourId, League_Name,
                      levelZJ, yesNo(isZJRetriedMatch));
}

void AnalyticsEventSystem::TDMatch_End(const MatchEndEvent& data, Text tournamentId, Text customTourId,
                                       Text League_Name, bool isZJRetriedMatch, Text levelZJ, Text endReason) {
  GetCurrentControls();
  report<kMatchEnd>(data.result, data.runs, data.difficulty, data.balls_faced, data.no_4, data.no_6, data.playerTeam,
                    data.aiTeam, data.totalOvers, data.typeOfMatch, data.match_id, endReason, data.no_2, data.no_1,
                    data.no_3_more, data.upShots, data.downShots, data.leftShots, data.rightShots, tournamentId,
                    customTourId, League_Name, levelZJ, yesNo(isZJRetriedMatch));
}

void AnalyticsEventSystem::PauseEvent(Text action, Text match_id, bool isZJRetriedMatch, Text levelZJ) {
  report<kPause>(action, match_id, tournamentInPlay(), campaignInPlay(), levelZJ, yesNo(isZJRetriedMatch));
}

void AnalyticsEventSystem::Test_Match_start(Text overs, Text difficulty, Text user_team, Text opp_team, Text match_id) {
  report<kTestMatchStart>(overs, difficulty, user_team, opp_team, match_id);
}

void AnalyticsEventSystem::Test_Match_Inning(Text action, Text which_inning, Text which_day, Text runs, Text overs,
                                             Text difficulty, Text user_team, Text opp_team) {
  report<kTestMatchInning>(action, which_inning, which_day, runs, overs, difficulty, user_team, opp_team);
}

void AnalyticsEventSystem::Test_Match_End(Text result, Text runs, Text totalOvers, Text overs_completed,
                                          Text difficulty, Text playerTeam, Text aiTeam, Text match_id) {
  report<kTestMatchEnd>(result, runs, totalOvers, overs_completed, difficulty, playerTeam, aiTeam, match_id);
}

void AnalyticsEventSystem::FieldingEvent(Text FieldingSelected, Text noOfFieldingChangesinThisMatch, Text action,
                                         Text match_id) {
  report<kFielding>(FieldingSelected, noOfFieldingChangesinThisMatch, action, match_id);
}

// App, menus and settings.

void AnalyticsEventSystem::Splash_Screen(Text action) { report<kSplashScreen>(installationSource, action); }

void AnalyticsEventSystem::Google_play_services(Text action, Text type, Text location, Text failureReason) {
  report<kGameServices>(action, type, location, failureReason);
}

void AnalyticsEventSystem::TD_Tutorial(Text action) { report<kTutorial>(action); }

void AnalyticsEventSystem::TDHomescreen(Text action) { report<kHomescreen>(action); }

void AnalyticsEventSystem::GameSettings(bool isGraphicsUpdated) {
  UserPreferences& settings = *UserPreferences::p;
  report<kGameSettings>(yesNo(isGraphicsUpdated), GetCurrentControls(), onOff(settings.IsReplayActive()),
                        onOff(settings.IsSoundActive()), settings.IsEnglishActive() ? "English" : "Hindi");
}

void AnalyticsEventSystem::StadiumScreenEvent() {
  const std::string type = MatchFacts::typeOfMatch();
  report<kStadiumScreen>(type.empty() ? "None" : type);
}

// Ads and economy.

void AnalyticsEventSystem::AdsEvent(Text adType, Text action, Text ad_network, Text ad_location, Text failedReason,
                                    Text adSourceName) {
  report<kAds>(action, adType, ad_network, adSourceName, ad_location, failedReason, MatchFacts::key());
}

void AnalyticsEventSystem::Economy_Store(Text txn_source, Text txn_type, Text item_name, Text amount, Text currency) {
  report<kEconomyStore>(txn_source, txn_type, item_name, amount, currency);
}

void AnalyticsEventSystem::Economy_Resources(Text flowType, Text itemType, Text itemSource, Text amount,
                                             Text resourceCurrency, Text itemname, Text matchId,
                                             bool addTicketCapacity) {
  std::string allSlots, freeSlots;
  if (const UserProfile* profile = currentProfile(); profile && addTicketCapacity) {
    allSlots = std::to_string(profile->ticketSlots);
    freeSlots = std::to_string(std::int64_t{profile->ticketSlots} - profile->Tickets());
  }
  report<kEconomyResources>(flowType, itemType, itemSource, itemname, amount, resourceCurrency, allSlots, freeSlots,
                            matchId);
}

// Tournaments and tours.

void AnalyticsEventSystem::Tournament_Start(Text tourId, bool isPurchased, Text tourName, Text userTeam,
                                            Text totalOvers, Text difficulty) {
  report<kTournamentStart>(tourId, isPurchased ? "Tickets" : "Gameplay", tourName, userTeam, totalOvers, difficulty);
}

void AnalyticsEventSystem::Tournament_End(Text tourId, Text tourName, Text tResult, Text tMatchesPlayed,
                                          Text tMatchesRemaining, Text isAbandoned, Text currentStage,
                                          Text lastMatchResult) {
  report<kTournamentEnd>(tourId, tourName, tResult, tMatchesPlayed, tMatchesRemaining, isAbandoned, currentStage,
                         lastMatchResult);
}

void AnalyticsEventSystem::TDCustom_Tour_Start(Text Tour_ID, Text user_team, Text opp_team, Text ODI_Matches,
                                               Text T20_Matches, Text Test_Matches) {
  report<kCustomTourStart>(Tour_ID, user_team, opp_team, ODI_Matches, T20_Matches, Test_Matches);
}

void AnalyticsEventSystem::TDCustom_Tour_End(Text Tour_ID, Text ODI_Matches_Won, Text T20_Matches_Won,
                                             Text Test_Matches_Won, Text ODI_Series_Result, Text T20_Series_Result,
                                             Text Test_Series_Result, Text Is_ODI_Abandoned, Text Is_T20_Abandoned,
                                             Text Is_Test_Abandoned, Text Is_Tour_Abandoned) {
  report<kCustomTourEnd>(Tour_ID, ODI_Matches_Won, T20_Matches_Won, Test_Matches_Won, ODI_Series_Result,
                         T20_Series_Result, Test_Series_Result, Is_ODI_Abandoned, Is_T20_Abandoned, Is_Test_Abandoned,
                         Is_Tour_Abandoned);
}

// The card mode.

void AnalyticsEventSystem::KovaCareer_FTUE(bool Add_Batsman, bool Add_Bowler, bool Add_AllRounder,
                                           bool Add_WicketKeeper, bool Add_Captain, bool Swap_Player,
                                           bool Swap_WicketKeeper, bool Save_Team, bool View_Welcome) {
  const auto state = [](bool done) { return done ? "done" : "pending"; };
  report<kCareerFirstSteps>(state(Add_Batsman), state(Add_Bowler), state(Add_AllRounder), state(Add_WicketKeeper),
                            state(Add_Captain), state(Swap_Player), state(Swap_WicketKeeper), state(Save_Team),
                            state(View_Welcome));
}

void AnalyticsEventSystem::KovaCareer_TeamCreation(bool Is_Team_Updated, bool Is_Captain_Updated,
                                                   bool Is_BattingOrder_Updated, bool Is_Data_Saved,
                                                   int Gold_Cards_Selected, int Common_Cards_Selected) {
  const auto state = [](bool yes) { return yes ? "yes" : "no"; };
  report<kCareerTeamCreation>(state(Is_Team_Updated), state(Is_Captain_Updated), state(Is_BattingOrder_Updated),
                              state(Is_Data_Saved), Gold_Cards_Selected, Common_Cards_Selected);
}

void AnalyticsEventSystem::KovaCareer_CardUpgrade(int Coins_Count, int Stars_Count, Text Card_Type,
                                                  int Current_Card_Level, Text Card_Role) {
  report<kCareerCardUpgrade>(Coins_Count, Stars_Count, Card_Type, Current_Card_Level, Card_Role);
}

void AnalyticsEventSystem::KovaCareer_BagDrop(CricketBagIds bagId, bool isProBagEmpty, bool isChampionBagEmpty,
                                              bool isStarBagEmpty) {
  const auto slot = [](bool empty) { return empty ? "Empty" : "Full"; };
  report<kCareerBagDrop>(reportedName(kindOf(bagId).id), slot(isProBagEmpty), slot(isChampionBagEmpty),
                         slot(isStarBagEmpty));
}

// The cash league.

void AnalyticsEventSystem::ZCLHomescreen(Text action, bool isReferred) {
  report<kZCLHomescreen>(action, isReferred ? "True" : "");
}

void AnalyticsEventSystem::ZCLLockUsage(Text action) { report<kZCLLockUsage>(action); }

void AnalyticsEventSystem::ZCLWallet(Text action) { report<kZCLWallet>(action); }

void AnalyticsEventSystem::ZCLWalletPinCheck(Text currentBalance, bool isPinValidated, bool isPinRecovery,
                                             bool onPinCallback) {
  report<kZCLWalletPinCheck>(currentBalance, onPinCallback ? trueFalse(isPinValidated) : "",
                             onPinCallback ? "" : trueFalse(isPinRecovery));
}

void AnalyticsEventSystem::ZCLWalletWithdrawal(Text action, Text currentBalance, Text withdrawalMethod) {
  report<kZCLWalletWithdrawal>(action, currentBalance, withdrawalMethod);
}

void AnalyticsEventSystem::ZCLReferralSent(Text ReferralSuccess, Text ReferralReward) {
  report<kZCLReferralSent>(ReferralSuccess, ReferralReward);
}

// Sharing, rating and failures.

void AnalyticsEventSystem::SocialSharing(Text ShareMedia, Text ShareMoment) {
  report<kSocialSharing>(ShareMoment, ShareMedia,
                         GameUtility::IsGameSceneRunning() ? GetTypeOfMatch() : lastPlayedMatchType);
}

void AnalyticsEventSystem::ReviewRating(Text action, Text matchId, int rating) {
  report<kReviewRating>(action, matchId, rating);
}

void AnalyticsEventSystem::FailureDetection(Text source, Text type) { report<kFailureDetection>(source, type); }

// The auction.

void AnalyticsEventSystem::AuctionResume(Text action) { report<kAuctionResume>(action); }

void AnalyticsEventSystem::AuctionDashboard(Text action, Text user_team) {
  report<kAuctionDashboard>(user_team, action);
}

void AnalyticsEventSystem::AuctionCenter(Text action) { report<kAuctionCenter>(action); }

void AnalyticsEventSystem::AuctionEnd(Text action, Text wallet_status, Text squad_status) {
  report<kAuctionEnd>(action, wallet_status, squad_status);
}

void AnalyticsEventSystem::AuctionPause(Text action) { report<kAuctionPause>(action); }

// Realtime matches.

void AnalyticsEventSystem::MpMatchmaking(Text state, Text mode, Text pingSpeed, bool isOpponentBot, int selectedOvers,
                                         int matchmaking_time, Text matchId, Text failureReason, Text roomAction) {
  report<kMpMatchmaking>(pingSpeed, mode, selectedOvers, state, matchId, roomAction, botOrUser(isOpponentBot),
                         matchmaking_time, failureReason);
}

void AnalyticsEventSystem::MpMenuscreen(MpScreenNames screenName, Text mode, Text pingSpeed, Text matchId,
                                        bool isOpponentBot, Text userTeam, Text opponentTeam, Text roomType) {
  const Text opponent = screenName == MpScreenNames::OverSelection ? "" : botOrUser(isOpponentBot);
  report<kMpMenuscreen>(pingSpeed, mode, opponent, nameOf(screenName), userTeam, opponentTeam, matchId, roomType);
}

void AnalyticsEventSystem::MpHomeScreen(Text action) { report<kMpHomescreen>(action); }

void AnalyticsEventSystem::MpCutscene(Text cutsceneName, Text mode, Text pingSpeed, bool isOpponentBot, Text action,
                                      Text selectedBowler, Text selectedBatsman, Text tossResult) {
  report<kMpCutscene>(pingSpeed, mode, botOrUser(isOpponentBot), cutsceneName, MatchFacts::key(), selectedBatsman,
                      selectedBowler, tossResult, action);
}

void AnalyticsEventSystem::MpConnection(Text disconectionReason, Text mode, Text pingSpeed, bool isOpponentBot,
                                        Text mpState, Text matchId, Text state, int reconnectionCount) {
  report<kMpConnection>(mode, pingSpeed, botOrUser(isOpponentBot), disconectionReason, state, matchId, mpState,
                        reconnectionCount);
}

std::string_view nameOf(MpScreenNames screen) {
  constexpr std::array<Text, 9> kNames = {"OverSelection",   "Matchmaking",      "TeamSelection",
                                          "EditSquadScreen", "StadiumSelection", "ModeSelection",
                                          "JoinRoom",        "CreateRoom",       "None"};
  return kNames.at(static_cast<std::size_t>(screen));
}

std::string SocialMediums::GetMediumName(int socialId) {
  return socialId == 1 ? FB : socialId == 2 ? Insta : socialId == 3 ? Tiktok : "none";
}
std::string SocialMediums::GetMediumURL(int socialId) {
  const BuildSettings& links = BuildSettings::get();
  return socialId == 1   ? links.facebookPage
         : socialId == 2 ? links.instagramPage
         : socialId == 3 ? links.tiktokPage
                         : "none";
}
