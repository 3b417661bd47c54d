/*
 * Turns moments of a session or match into named events. The event methods hand
 * AnalyticsEvent::report a function that puts the parameters; report then passes the result to
 * RegisterEvent for the analytics service and to EventDataLog for the log. Match_start, Match_End
 * and Pause send midway, so what they put after that reaches just the log. The methods share the
 * session's start time, the flag for changed controls, the last known control scheme and the last
 * match type, so a session should be started before it is ended.
 */
#include "core/analytics_event_system.hpp"

#include <array>
#include <exception>

#include "contests/cash_league_contest_handler.hpp"
#include "core/analytics_event.hpp"
#include "core/build_settings.hpp"
#include "core/match_facts.hpp"
#include "core/user_preferences.hpp"
#include "devtools/testing_manager.hpp"
#include "engine/dates.hpp"
#include "engine/graphics/quality.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/services_analytics.hpp"
#include "engine/services_player.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "match/game_mode.hpp"
#include "modes/custom_tour_manager.hpp"
#include "modes/tournament_handler.hpp"
#include "shell/game_utility.hpp"
#include "teams/customize_player_data.hpp"

ENGINE_COMPONENT(AnalyticsEventSystem)

engine::Ref<AnalyticsEventSystem> AnalyticsEventSystem::instance;

namespace {

using Event = AnalyticsEvent;
using Text = std::string_view;

// In ticks of local time. start() sets it, TDStart_session sets it again, and TDEnd_Session
// measures from it.
std::int64_t sessionStartTime = 0;

void addPlayer(Event& e) {
  // Signed-out players get neither key, instead of two empty values.
  if (engine::player::isSignedIn()) e({{"GP_Username", engine::player::name()}, {"GP_Userid", engine::player::id()}});
}
void addLevel(Event& e, Text typeOfMatch, Text level, bool isRetried) {
  // For other match types the level and the retry flag are ignored, so callers can pass them along
  // regardless.
  if (typeOfMatch == "KovaJourney") e({{"ZJ_Level", level}, {"ZJ_Retry", Event::yesNo(isRetried)}});
}
void addWickets(Event& e, const MatchFacts::Figures& figures) {
  e({{"Player_Wickets", figures.wickets}, {"AI_Wickets", figures.opponentWickets}});
}

/// Throws where there is no match.
MatchStartEvent startOfMatch(Text typeOfMatch) {
  // Comes first, so that without a match the exception is thrown before the rules are
  // dereferenced.
  const MatchFacts::SetUp match = MatchFacts::setUp().value();
  const Mode mode = MatchFacts::rules()->mode;
  // Both mappings end in a catch-all: a mode other than FULLGAME and TEST becomes "Batting_Only",
  // and a difficulty other than the exact texts "EASY" and "MEDIUM" becomes "Hard".
  return {.batting_bowling = std::string(nameOf(mode)),
          .user_team = match.yourTeam,
          .opp_team = match.opponentTeam,
          .overs = std::to_string(match.noOfOvers),
          .typeOfMatch = std::string(typeOfMatch),
          .match_id = MatchFacts::key(),
          .GameMode = mode == Mode::FULLGAME ? "Full_Match"
                      : mode == Mode::TEST   ? "Test"
                                             : "Batting_Only",
          .Difficulty = match.difficulty == "EASY"     ? "Easy"
                        : match.difficulty == "MEDIUM" ? "Medium"
                                                       : "Hard",
          .Stadium = match.stadium,
          .Pitch = match.pitch,
          .MatchCondition = match.timeOfDay};
}

}  // namespace

// The service.

void AnalyticsEventSystem::start() {
  installationSource = "Desktop";
  // Stored once here; events that read appVersion report this value, while those that call
  // getCurrentAppVersion ask the build settings again.
  appVersion = getCurrentAppVersion();
  // Gives TDEnd_Session a starting point even if TDStart_session has not run.
  sessionStartTime = engine::time::localTicks();
}

std::string AnalyticsEventSystem::getCurrentAppVersion() { return BuildSettings::get().appVersion; }

std::string AnalyticsEventSystem::GetTypeOfMatch() {
  const auto type = MatchFacts::typeOfMatch();
  // Empty if there is no type or if the game scene is not running, so a match that is set up but
  // not yet on screen has no name here.
  return type && GameUtility::IsGameSceneRunning() ? std::string(nameOf(*type)) : "";
}

std::string AnalyticsEventSystem::GetCurrentControls() {
  // Indexed by the number of the control scheme; the blank at 0 fills the place of a number that
  // has no name, so 1 gives "Classic" and 5 gives "Joystick_Master".
  constexpr std::array<Text, 6> kNames = {
      "", "Classic", "Classic_Hybrid", "Classic_Pro", "Joystick_Pro", "Joystick_Master"};
  // A negative number turns into a huge one when made unsigned, so the bounds check below rejects
  // it too.
  const auto controls = static_cast<std::size_t>(UserPreferences::p->GetControlsInUse());
  // A number outside 1 to 5 leaves the member as it was, and the last known scheme is returned. A
  // new scheme needs its name in the array, or it will be reported as the previous one.
  if (controls >= 1 && controls < kNames.size()) controlScheme = kNames[controls];
  return controlScheme;
}

void AnalyticsEventSystem::RegisterEvent(Text eventName, const Parameters& parameters) {
  // Does not guard against repeats; that is the work of AnalyticsEvent::send.
  engine::analytics::logEvent(eventName, parameters);
}

void AnalyticsEventSystem::EventDataLog(Text eventName, const Parameters& parameters) {
  // Affects the log alone: report() has sent the event by the time it calls this.
  if (!TestingManager::isLoggingEnable()) return;
  engine::logInfo("Registering Event - " + std::string(eventName) + "</color>");
  for (const auto& [name, value] : parameters) engine::logInfo(name + " : " + value);
}

bool AnalyticsEventSystem::IsInstalledThroughReferral(Text googleId) {
  // An id that was never stored reads as 0, and a stored value other than 1 also counts as not
  // referred.
  return engine::preferences::getInt("referredInstall" + std::string(googleId), 0) == 1;
}
void AnalyticsEventSystem::setReferredInstall(Text googleId, int val) {
  // The key has to be put together exactly as in IsInstalledThroughReferral, or the stored value
  // will not be found.
  engine::preferences::set("referredInstall" + std::string(googleId), val);
}

// Sessions and matches.

void AnalyticsEventSystem::TDStart_session() {
  Event::report("Start_Session", [](Event& e) {
    // Restarts the clock and clears the flag, so that TDEnd_Session covers this session alone and
    // not the time since start().
    sessionStartTime = engine::time::localTicks();
    didPLayerChangeControlScheme = false;
    e("user_connection", Event::connection());
  });
}

void AnalyticsEventSystem::TDEnd_Session(Text pageBeforeExit, Text adImpact) {
  Event::report("End_Session", [&](Event& e) {
    // Subtracts whole ticks first and divides as a double, which keeps fractions: a difference of
    // one and a half times kTicksPerSecond gives 1.5.
    const double seconds =
        static_cast<double>(engine::time::localTicks() - sessionStartTime) / engine::dates::kTicksPerSecond;
    e({{"session_Time", engine::text::number(seconds)},
       {"previous_page_of_user_before_exit", pageBeforeExit},
       {"Ad_Impact", adImpact},
       {"DidplayerChangeControlScheme", Event::yesNo(didPLayerChangeControlScheme)},
       {"ControlScheme", GetCurrentControls()}});
  });
}

void AnalyticsEventSystem::MatchStart(Text typeOfMatch, Text tournamentId, Text customTourId, Text pvpvLeagueName,
                                      const ZCLMatchEventAttributes* cashLegueData, bool isZJRetriedMatch,
                                      Text levelZJ) {
  try {
    // startOfMatch runs before report() can catch anything, so without a match its exception lands
    // in the catch below.
    TDMatch_start(startOfMatch(typeOfMatch), tournamentId, customTourId, pvpvLeagueName, cashLegueData,
                  isZJRetriedMatch, levelZJ);
    // report() keeps its own failures to itself, so the type is remembered even if the event was
    // not sent, but not if startOfMatch threw. SocialSharing uses it outside a match.
    lastPlayedMatchType = typeOfMatch;
  } catch (const std::exception& problem) {
    engine::logInfo("Exception in <b>match Start </b> : " + std::string(problem.what()));
  }
}

void AnalyticsEventSystem::TDMatch_start(const MatchStartEvent& data, Text tournamentId, Text customTourId,
                                         Text League_Name, const ZCLMatchEventAttributes* contest,
                                         bool isZJRetriedMatch, Text levelZJ) {
  Event::report("Match_start", [&](Event& e) {
    const std::string controls = GetCurrentControls();
    // Read once because it is put on both sides of the send. Without customization data the team
    // counts as not edited.
    const Text edited = Event::yesNo(CustomizePlayerData::cpd && CustomizePlayerData::cpd->isTeamEdited);
    e.markFirstTime();
    e({{"app_version", getCurrentAppVersion()},
       {"Batting_Bowling", data.batting_bowling},
       {"user_team", data.user_team},
       {"opp_team", data.opp_team},
       {"Overs", data.overs},
       {"Type_Of_Match", data.typeOfMatch},
       {"ControlScheme", controls},
       {"match_id", data.match_id}});
    // The presence of contest data is enough for this key; the ZCL keys further down also need the
    // match type to be "ZCL".
    if (contest) e("Retry_Match", Event::yesNo(contest->isRetryMatch));
    e({{"Graphics_Setting", engine::quality().name},
       {"Stadium", data.Stadium},
       {"Pitch", data.Pitch},
       {"Match_Condition", data.MatchCondition},
       {"Edited_Team", edited},
       {"user_connection", Event::connection()}});
    // The border between the two audiences: parameters above go to the service, those below to the
    // log. Moving a line across it changes what the service receives. The send that report() makes
    // afterwards does nothing.
    e.send();

    e({{"Difficulty", data.Difficulty},
       {"Game_Mode", data.GameMode},
       {"Is_Local_QXConfig", Event::isLocalConfig()},
       {"Edited_Team", edited}});
    addPlayer(e);
    if (contest && data.typeOfMatch == "ZCL") {
      e("ZCL_ContestPrizePool", contest->ContestPrizePool);
      // A rank of 0 or below is left out, so a missing key means that there is no earlier rank to
      // show.
      if (contest->LastContestRank > 0) e("ZCL_LastContestRank", contest->LastContestRank);
      e({{"ZCL_CampaignName", contest->CampaignName}, {"ZCL_Wallet_Balance", contest->WalletBalance}});
    }
    e.given("Tournament_ID", tournamentId).given("Tour_ID", customTourId).given("League_Name", League_Name);
    addLevel(e, data.typeOfMatch, levelZJ, isZJRetriedMatch);
  });
}

void AnalyticsEventSystem::TDMatch_End(const MatchEndEvent& data, Text tournamentId, Text customTourId,
                                       Text League_Name, bool isZJRetriedMatch, Text levelZJ, Text endReason) {
  Event::report("Match_End", [&](Event& e) {
    // Called for its effect, not its result: it brings controlScheme up to date with the
    // preferences.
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
    // Has to come before the send, because the mark would otherwise use up its key and reach just
    // the log.
    e.markFirstTime();
    addPlayer(e);
    // The reason for the end is passed for other matches too, but is put for realtime ones alone.
    if (MatchFacts::isRealtime()) e("matchend_state", endReason);
    e("user_connection", Event::connection());
    e.send();

    e({{"Number_of_2_Runs", data.no_2},
       {"Number_of_1_Runs", data.no_1},
       {"Number_of_3_or_more_Runs", data.no_3_more},
       {"Up_Shots_Count", data.upShots},
       {"Down_Shots_Count", data.downShots},
       {"Left_Shots_Count", data.leftShots},
       {"Right_Shots_Count", data.rightShots}});
    // The wickets are not part of the data passed in, so they come from the match itself. Without
    // figures this throws after the send: the event is out, and just its log is lost.
    addWickets(e, MatchFacts::figures().value());
    e.given("Tournament_ID", tournamentId).given("Tour_ID", customTourId).given("League_Name", League_Name);
    addLevel(e, data.typeOfMatch, levelZJ, isZJRetriedMatch);
  });
}

void AnalyticsEventSystem::PauseEvent(Text action, Text match_id, bool isZJRetriedMatch, Text levelZJ) {
  Event::report("Pause", [&](Event& e) {
    // Unlike in TDMatch_End, the figures are needed before the send, so without them no Pause
    // event goes out.
    const MatchFacts::Figures side = MatchFacts::figures().value();
    // Taken once, so that the sent type and the choices below agree. It is empty when the game
    // scene is not running, and then none of the mode-specific keys are put.
    const std::string typeOfMatch = GetTypeOfMatch();
    e({{"action", action},
       {"balls_faced", side.ballsFaced},
       {"Number_of_4_Runs", side.fours},
       {"Number_of_6_Runs", side.sixes},
       {"Runs", side.runs}});
    addPlayer(e);
    e({{"Type_Of_Match", typeOfMatch}, {"match_id", match_id}, {"user_connection", Event::connection()}});
    // The basic figures above go to the service; the breakdown by runs and shot direction below is
    // for the log.
    e.send();

    e({{"Number_of_2_Runs", side.doubles},
       {"Number_of_1_Runs", side.singles},
       {"Number_of_3_or_more_Runs", side.triplesAndMore},
       {"Up_Shots_Count", side.up},
       {"Down_Shots_Count", side.down},
       {"Left_Shots_Count", side.left},
       {"Right_Shots_Count", side.right}});
    addWickets(e, side);
    const auto* tournament = TournamentHandler::instance->currentTournament;
    // A tournament match without a current tournament just lacks the key.
    if (typeOfMatch == "Tournament" && tournament) e("Tournament_ID", tournament->tournamentName);
    // A custom tour puts its id under the same key as a tournament. The two cannot meet, as
    // typeOfMatch holds one value.
    if (typeOfMatch == "CustomTour") e("Tournament_ID", CustomTourManager::ctm->customTour.tourId);
    if (typeOfMatch == "ZCL" && CashLeagueContestHandler::instance)
      e("ZCL_CampaignName", CashLeagueContestHandler::instance->currentSelectedContest.campaignName);
    addLevel(e, typeOfMatch, levelZJ, isZJRetriedMatch);
  });
}

void AnalyticsEventSystem::Test_Match_start(Text overs, Text difficulty, Text user_team, Text opp_team, Text match_id) {
  Event::report("Test_Match_start", [&](Event& e) {
    // The three Test match events spell the opponent's key differently: opponent_Team here,
    // opp_team for an inning and opponent_team at the end. Whoever looks it up has to use the
    // spelling of that event.
    e({{"Overs", overs},
       {"difficulty", difficulty},
       {"user_team", user_team},
       {"opponent_Team", opp_team},
       {"match_id", match_id}});
    // No early send here, so the mark still reaches the service when report() sends after this
    // function returns.
    e.markFirstTime();
  });
}

void AnalyticsEventSystem::Test_Match_Inning(Text action, Text which_inning, Text which_day, Text runs, Text overs,
                                             Text difficulty, Text user_team, Text opp_team) {
  Event::report("Test_Match_Inning", [&](Event& e) {
    // All values arrive as finished text and are put unchanged, so formatting the inning, day and
    // overs is up to the caller.
    e({{"action", action},
       {"which_inning", which_inning},
       {"which_day", which_day},
       {"runs", runs},
       {"Overs", overs},
       {"difficulty", difficulty},
       {"user_team", user_team},
       {"opp_team", opp_team}});
    e.markFirstTime();
  });
}

void AnalyticsEventSystem::Test_Match_End(Text result, Text runs, Text totalOvers, Text overs_completed,
                                          Text difficulty, Text playerTeam, Text aiTeam, Text match_id) {
  Event::report("Test_Match_End", [&](Event& e) {
    e({{"action", result},
       {"runs", runs},
       {"total_Overs", totalOvers},
       {"overs_Completed", overs_completed},
       {"difficulty", difficulty},
       {"user_team", playerTeam},
       {"opponent_team", aiTeam},
       {"match_id", match_id}});
    e.markFirstTime();
  });
}

void AnalyticsEventSystem::FieldingEvent(Text FieldingSelected, Text noOfFieldingChangesinThisMatch, Text action,
                                         Text match_id) {
  Event::report("Fielding", [&](Event& e) {
    e({{"FieldingSelected", FieldingSelected},
       {"FieldingChangesinThisMatch", noOfFieldingChangesinThisMatch},
       {"action", action},
       {"match_id", match_id}});
  });
}

std::string SocialMediums::GetMediumName(int socialId) {
  // The numbers 1 to 3 have to mean the same medium here and in GetMediumURL; any other id, 0
  // included, gives "none" in both.
  return socialId == 1 ? FB : socialId == 2 ? Insta : socialId == 3 ? Tiktok : "none";
}
std::string SocialMediums::GetMediumURL(int socialId) {
  const BuildSettings& links = BuildSettings::get();
  // For an unknown id the answer is the word "none", not an empty text, so callers have to compare
  // with it before opening a page.
  return socialId == 1   ? links.facebookPage
         : socialId == 2 ? links.instagramPage
         : socialId == 3 ? links.tiktokPage
                         : "none";
}
