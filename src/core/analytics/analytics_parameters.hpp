/*
 * Builds the parameters that event rows are made of, each a key paired with a function that finds
 * the value and, for some, a condition that decides whether it is put. A source takes no
 * arguments, so it reads the state of the game at the moment it is called. A condition gets the
 * value found and the parameters put before it, which makes the order within a row matter. The
 * sources built on once() also write to the preferences, so asking for their value changes the
 * next answer.
 */
#pragma once

#include <string>
#include <string_view>

#include "core/analytics/analytics_event.hpp"
#include "core/analytics/analytics_event_system.hpp"
#include "core/config/core_config.hpp"
#include "core/game_facts.hpp"
#include "core/game_utility.hpp"
#include "core/match_facts.hpp"
#include "core/player/game_profile_manager.hpp"
#include "core/player/user_preferences.hpp"
#include "engine/graphics/quality.hpp"
#include "engine/preferences.hpp"
#include "engine/services_player.hpp"

/// What the rows of "core/analytics/analytics_events.hpp" are made of: conditions, and parameters that find their own
/// values.
namespace analytics {

using Parameter = AnalyticsEvent::Parameter;
using Before = const AnalyticsEvent::Parameters&;
using Text = std::string_view;

inline std::string yesNo(bool yes) { return yes ? "Yes" : "No"; }
inline std::string trueFalse(bool value) { return value ? "True" : "False"; }

// Conditions for sending a parameter.

inline bool isGiven(Text value, Before) { return !value.empty(); }
// The exact text "None" marks the lack of a reason; an empty text still passes.
inline bool isReason(Text value, Before) { return value != "None"; }
// Compares text, not numbers: "0" is left out, while "45" and "-1" are put.
inline bool isMeasured(Text value, Before) { return value != "0"; }
// Looks at the first character instead of parsing: "3" passes, "0" and "-1" do not.
inline bool isPositive(Text value, Before) { return value != "0" && !value.starts_with('-'); }
inline bool isInMatch(Text, Before) { return GameUtility::IsGameSceneRunning(); }
inline bool isRealtime(Text, Before) { return MatchFacts::isRealtime(); }
// Reads the type from the parameters already put, so Type_Of_Match has to stand earlier in the
// row.
inline bool isLevel(Text, Before before) { return before.at("Type_Of_Match") == "KovaJourney"; }
// Needs both the type and the presence of Retry_Match; whether that says "Yes" or "No" makes no
// difference. Both must come earlier in the row.
inline bool isContest(Text, Before before) {
  return before.at("Type_Of_Match") == "ZCL" && before.contains("Retry_Match");
}
// A contest with rank "0" leaves the parameter out, as does a rank of "4" outside a contest.
inline bool isRankInContest(Text value, Before before) { return isContest(value, before) && isPositive(value, before); }
// Any state but "started" counts as over, and state has to be put before the parameter that uses
// this.
inline bool isSearchOver(Text, Before before) { return before.at("state") != "started"; }
inline bool isGivenAfterSearch(Text value, Before before) { return isSearchOver(value, before) && !value.empty(); }

// Keeps the name and source but replaces the condition, so when(isInMatch, given(put)) would lose
// the test for an empty value.
constexpr Parameter when(Parameter::Condition holds, Parameter put) { return {put.name, put.source, holds}; }
/// Makes a parameter that is left out where its value is empty.
constexpr Parameter given(Parameter put) { return when(isGiven, put); }

// Parameters about the app and the player.

inline const UserProfile* currentProfile() {
  // Null both without a manager and without a current user, so callers have to test it. The
  // manager keeps ownership.
  return GameProfileManager::instance ? GameProfileManager::instance->currentUser.get() : nullptr;
}
inline std::string onlineOrNot() { return GameUtility::IsInternetAvailable() ? "Online" : "Offline"; }
inline std::string guestOrNot() {
  // A missing profile counts as a guest, just as an orphan user does.
  return currentProfile() && !currentProfile()->IsOrphanUser() ? "registered" : "guest";
}
inline std::string editedOrNot() { return yesNo(GameFacts::isTeamEdited()); }
// Calls the fact only for a signed-in player. The empty answer otherwise is what lets isGiven drop
// GP_Username and GP_Userid.
inline std::string whileSignedIn(std::string (*fact)()) { return engine::player::isSignedIn() ? fact() : ""; }

// clang-format off
constexpr Parameter
    version        {"app_version",            AnalyticsEventSystem::getCurrentAppVersion},
    versionAtStart {"app_version",            [] { return AnalyticsEventSystem::appVersion; }},
    economyVersion {"economy_config_version", GameFacts::economyVersion},
    isLocalConfig  {"Is_Local_QXConfig",      [] { return trueFalse(CoreConfig::get().configType == "Default"); }},
    graphics       {"Graphics_Setting",       [] { return std::string(engine::qualityName()); }},
    connection     {"user_connection",        onlineOrNot},
    userType       {"user_type",              guestOrNot},
    editedTeam     {"Edited_Team",            editedOrNot},
    playerName     {"GP_Username",            [] { return whileSignedIn(engine::player::name); }, isGiven},
    playerId       {"GP_Userid",              [] { return whileSignedIn(engine::player::id); },   isGiven};
// clang-format on

// Parameters of the current match. Where no match is set up, they throw, and the event fails.

using Figures = MatchFacts::Figures;
// The member pointer picks the count, so the lambdas below need no captures and can convert to the
// plain function pointer that Source is. Figures are fetched anew for each parameter.
inline std::string figure(int Figures::* count) { return std::to_string(MatchFacts::figures().value().*count); }

// clang-format off
constexpr Parameter
    typeOfMatch     {"Type_Of_Match",            AnalyticsEventSystem::GetTypeOfMatch},
    userTeam        {"user_team",                [] { return MatchFacts::setUp().value().yourTeam; }},
    opponentTeam    {"opp_team",                 [] { return MatchFacts::setUp().value().opponentTeam; }},
    runs            {"Runs",                     [] { return figure(&Figures::runs); }},
    ballsFaced      {"balls_faced",              [] { return figure(&Figures::ballsFaced); }},
    singles         {"Number_of_1_Runs",         [] { return figure(&Figures::singles); }},
    doubles         {"Number_of_2_Runs",         [] { return figure(&Figures::doubles); }},
    triplesAndMore  {"Number_of_3_or_more_Runs", [] { return figure(&Figures::triplesAndMore); }},
    fours           {"Number_of_4_Runs",         [] { return figure(&Figures::fours); }},
    sixes           {"Number_of_6_Runs",         [] { return figure(&Figures::sixes); }},
    upShots         {"Up_Shots_Count",           [] { return figure(&Figures::up); }},
    downShots       {"Down_Shots_Count",         [] { return figure(&Figures::down); }},
    leftShots       {"Left_Shots_Count",         [] { return figure(&Figures::left); }},
    rightShots      {"Right_Shots_Count",        [] { return figure(&Figures::right); }},
    wickets         {"Player_Wickets",           [] { return figure(&Figures::wickets); }},
    opponentWickets {"AI_Wickets",               [] { return figure(&Figures::opponentWickets); }};
// clang-format on

// Parameters that mark the first event of a kind on this device.

/// Answers "True" the first time it is asked for a key on this device, and "" from then on.
inline std::string once(const char* key) {
  // A key that was never stored reads as 1, which is why a fresh device counts as the first time.
  if (engine::preferences::getInt(key, 1) != 1) return "";
  // The key is used up on asking, not on sending: if the event fails later, the next one is no
  // longer marked.
  engine::preferences::set(key, 0);
  return "True";
}
// During the tutorial the key is not touched, so the first event after it still gets the mark.
inline std::string onceAfterTutorial(const char* key) { return UserPreferences::p->IsFTUE() ? "" : once(key); }
// An empty answer is dropped by isGiven, so later events lack Is_First_Time instead of carrying
// "False".
constexpr Parameter firstTime(Parameter::Source query) { return {"Is_First_Time", query, isGiven}; }

// clang-format off
constexpr Parameter
    isFirstEvent_HomeScreen = firstTime([] { return once("TDFirstHomescreen"); }),
    isFirstMatchStart       = firstTime([] { return onceAfterTutorial("First_Mathc_Start"); }),
    isFirstMatchEnd         = firstTime([] { return onceAfterTutorial("First_Mathc_End"); }),
    isFirstTestMatchStart   = firstTime([] { return onceAfterTutorial("first_Test_Match_Start"); }),
    isFirstTestMatchInning  = firstTime([] { return once("first_Test_Match_Inning"); }),
    isFirstTestMatchEnd     = firstTime([] { return onceAfterTutorial("Test_First_Match_End"); }),
    isFirstZCL_HomeScreen   = firstTime([] { return once("TDFirstZCLHomescreen"); }),
    isFirstZCL_LockPanel    = firstTime([] { return once("TDFirstZCLLockPanel"); }),
    alwaysFirstTime         = firstTime([] { return trueFalse(true); });
// clang-format on

}  // namespace analytics
