/*
 * Describes the events as compile-time data, so what is reported can be read and changed here
 * without going through the sending code. A row holds the event's name, the label for its error
 * text, the list that is sent and, for some events, a second list that is only logged. The
 * wrappers given and when mark parameters that depend on a value or a condition. Quoted values are
 * supplied by the methods of AnalyticsEventSystem, so adding, removing or moving one means
 * checking the method that sends the event.
 */
#pragma once

#include "core/analytics/analytics_event.hpp"
#include "core/analytics/analytics_parameters.hpp"

/// Every analytics event: its name, its label, the parameters that are sent, and those that are only logged. A
/// parameter in quotes gets its value from the caller; one without quotes finds its value itself. The names are spelt
/// exactly as the reports expect them, mistakes included.
namespace analytics {

using Event = AnalyticsEvent;

// Wraps the name in bold tags, in three pieces: bold("Tutorial") reads "Exception in
// <b>Tutorial</b> : " once they are joined. The label names the place of a failure and may differ
// from the event's name, as in kEconomyStore.
constexpr Event::Label bold(const char* label) { return {"Exception in <b>", label, "</b> : "}; }
// The same without tags; the three spaces at the end separate the name from the text that follows.
constexpr Event::Label plain(const char* label) { return {"Exception in : ", label, "   "}; }

// clang-format off

// Sessions and matches.
constexpr Event kStartSession{"Start_Session", bold("Start_session"), {version, connection}};
constexpr Event kEndSession{"End_Session", bold("End_Session"),
    {version, "session_Time", "previous_page_of_user_before_exit", "Ad_Impact", "DidplayerChangeControlScheme",
     "ControlScheme"}};
// Difficulty and Game_Mode are in the second list, so they are logged but not sent. The contest
// values depend on isContest, except that the rank has a condition of its own: a contest match
// with the default LastContestRank of 0 still logs prize pool, campaign and balance, but no
// ZCL_LastContestRank. ZJ_Level and ZJ_Retry share one condition and so appear together or not at
// all.
constexpr Event kMatchStart{"Match_start", bold("TDMatch_Start"),
    {isFirstMatchStart, version, "Batting_Bowling", "user_team", "opp_team", "Overs", "Type_Of_Match", "ControlScheme",
     "match_id", given("Retry_Match"), graphics, "Stadium", "Pitch", "Match_Condition", editedTeam, connection},
    {"Difficulty", "Game_Mode", isLocalConfig, editedTeam, playerName, playerId,
     when(isContest, "ZCL_ContestPrizePool"), when(isRankInContest, "ZCL_LastContestRank"),
     when(isContest, "ZCL_CampaignName"), when(isContest, "ZCL_Wallet_Balance"), given("Tournament_ID"),
     given("Tour_ID"), given("League_Name"), when(isLevel, "ZJ_Level"), when(isLevel, "ZJ_Retry")}};
// Fours and sixes are sent, while ones, twos, threes and the shot directions are only logged.
// Moving a name from one list to the other changes what the reports receive. The matchend_state
// belongs to realtime matches alone.
constexpr Event kMatchEnd{"Match_End", bold("TMatch_End"),
    {version, "action", "runs", "difficulty", "balls_faced", "Number_of_4_Runs", "Number_of_6_Runs", "user_team",
     "opp_team", "total_Overs", "Type_Of_Match", "match_id", isFirstMatchEnd, playerName, playerId,
     when(isRealtime, "matchend_state"), connection},
    {"Number_of_2_Runs", "Number_of_1_Runs", "Number_of_3_or_more_Runs", "Up_Shots_Count", "Down_Shots_Count",
     "Left_Shots_Count", "Right_Shots_Count", wickets, opponentWickets, given("Tournament_ID"), given("Tour_ID"),
     given("League_Name"), when(isLevel, "ZJ_Level"), when(isLevel, "ZJ_Retry")}};
// The score is unquoted here and finds its own values, whereas kMatchEnd gets its runs and
// boundaries from the caller. That is why PauseEvent needs no score arguments. Tournament_ID and
// ZCL_CampaignName are quoted but are not arguments of PauseEvent either, so the method has to
// supply them.
constexpr Event kPause{"Pause", bold("PauseEvent"),
    {version, "action", ballsFaced, fours, sixes, runs, playerName, playerId, typeOfMatch, "match_id", connection},
    {doubles, singles, triplesAndMore, upShots, downShots, leftShots, rightShots, wickets, opponentWickets,
     given("Tournament_ID"), given("ZCL_CampaignName"), when(isLevel, "ZJ_Level"), when(isLevel, "ZJ_Retry")}};
// The opponent's key differs between the three Test events: opponent_Team here, opp_team in
// kTestMatchInning and opponent_team in kTestMatchEnd. Making them alike would split the reported
// data.
constexpr Event kTestMatchStart{"Test_Match_start", bold("Test match start"),
    {version, "Overs", "difficulty", "user_team", "opponent_Team", "match_id", isFirstTestMatchStart}};
// Carries no match_id, unlike the start and the end of a Test match.
constexpr Event kTestMatchInning{"Test_Match_Inning", bold("Test_Match_Inning"),
    {version, "action", "which_inning", "which_day", "runs", "Overs", "difficulty", "user_team", "opp_team",
     isFirstTestMatchInning}};
constexpr Event kTestMatchEnd{"Test_Match_End", bold("Test_Match_End"),
    {version, "action", "runs", "total_Overs", "overs_Completed", "difficulty", "user_team", "opponent_team",
     "match_id", isFirstTestMatchEnd}};
constexpr Event kFielding{"Fielding", plain("Fielding"),
    {version, "FieldingSelected", "FieldingChangesinThisMatch", "action", "match_id"}};

// App, menus and settings.
constexpr Event kSplashScreen{"Splash_Screen", bold("Splash_Screen"),
    {version, given("installation_Source"), connection, "action"}};
// The failure_reason is optional, as an action that succeeds has none.
constexpr Event kGameServices{"Google_play_services", bold("Googleplay services"),
    {version, "action", "type", "location", given("failure_reason")}};
constexpr Event kTutorial{"Tutorial", bold("Tutorial"), {version, "action"}};
constexpr Event kHomescreen{"Homescreen", bold("Home_Screen"),
    {version, "action", isFirstEvent_HomeScreen, userType, connection}};
constexpr Event kGameSettings{"Game_Settings", plain("Game_Settings"),
    {version, graphics, "Is_Graphics_Updated", "Controls", "Replay", "Sound", "Commentary"}};
// This event and kAds list versionAtStart where all the others list version.
constexpr Event kStadiumScreen{"Stadium_Screen", {"Exception in <b>", "Stadium_Screen_Event", "<b> : "},
    {connection, userType, "game_mode", versionAtStart}};

// Ads and economy.
constexpr Event kAds{"Ads_Event", bold("Ads_Event"),
    {versionAtStart, connection, "action", "ad_type", "ad_network", "ad_source_name", "ad_location",
     when(isReason, "Fail_Reason"), when(isInMatch, typeOfMatch), when(isInMatch, "match_id")}};
constexpr Event kEconomyStore{"Economy_Store", bold("Store_Screen"),
    {version, economyVersion, "txn_source", "txn_type", "item_name", "amount", "currency"}};
// A wrapper takes a quoted name as well as a parameter that finds its own value, as the last two
// entries show. Resources can also change hands outside a match, so both match entries are
// optional.
constexpr Event kEconomyResources{"Economy_Resources", bold("Economy_Resources"),
    {version, economyVersion, "flow_type", "item_type", "item_source", given("item_name"), "amount",
     "resource_currency", given("total_slot_capacity"), given("free_slot_capacity"), given("match_id"),
     given(typeOfMatch)}};

// Tournaments and tours.
constexpr Event kTournamentStart{"Tournament_Start", bold("Tournament_Start"),
    {version, "Tournament_ID", "Unlock_Method", "Tournament_Name", "user_team", "Overs", "Difficulty", connection},
    {isLocalConfig}};
// The configuration flag is only logged, as in the other tournament and tour events.
constexpr Event kTournamentEnd{"Tournament_End", bold("Tournament_End"),
    {version, "Tournament_ID", "Tournament_Name", "Tournament_Result", "Matches_Played", "Matches_Remaining",
     "Is_Abandoned", "Tournament_Stage", "Last_Match_Result", connection},
    {isLocalConfig}};
constexpr Event kCustomTourStart{"Custom_Tour_Start", bold("Custom_Tour_Start"),
    {version, "Tour_ID", "user_team", "opp_team", "ODI_Matches", "T20_Matches", "Test_Matches", connection},
    {isLocalConfig}};
// A tour has three formats, each with its wins, its series result and its abandoned flag. With the
// tour's id and the flag for the whole tour, that makes eleven quoted values, in the same order as
// the arguments of TDCustom_Tour_End.
constexpr Event kCustomTourEnd{"Custom_Tour_End", bold("Custom_Tour_End"),
    {version, "Tour_ID", "ODI_Matches_Won", "T20_Matches_Won", "Test_Matches_Won", "ODI_Series_Result",
     "T20_Series_Result", "Test_Series_Result", "Is_ODI_Abandoned", "Is_T20_Abandoned", "Is_Test_Abandoned",
     "Is_Tour_Abandoned", alwaysFirstTime, connection},
    {isLocalConfig}};

// The card mode.
constexpr Event kCareerFirstSteps{"KovaCareer_FTUE", plain("KovaCareer_FTUE"),
    {version, connection, "Add_Batsman", "Add_Bowler", "Add_AllRounder", "Add_WicketKeeper", "Add_Captain",
     "Swap_Player", "Swap_WicketKeeper", "Save_Team", "View_Welcome"}};
constexpr Event kCareerTeamCreation{"KovaCareer_TeamCreation", plain("KovaCareer_TeamCreation"),
    {version, "Is_Team_Updated", "Is_Captain_Updated", "Is_BattingOrder_Updated", "Is_Data_Saved",
     "Gold_Cards_Selected", "Common_Cards_Selected"}};
constexpr Event kCareerCardUpgrade{"KovaCareer_CardUpgrade", plain("KovaCareer_CardUpgrade"),
    {version, "Coins_Count", "Stars_Count", "Card_Type", "Current_Card_Level", "Card_Role"}};
// The match type is not wrapped in given here, in contrast to kEconomyResources and kReviewRating.
constexpr Event kCareerBagDrop{"KovaCareer_Bagdrop", plain("KovaCareer_Bagdrop"),
    {version, typeOfMatch, "Bag_Type", "Pro_Bag_Slot", "Champion_Bag_Slot", "Star_Bag_Slot"}};

// The cash league.
constexpr Event kZCLHomescreen{"ZCL_Homescreen", plain("ZCL_Homescreen"),
    {version, "action", given("Is_Referred"), isFirstZCL_HomeScreen}};
constexpr Event kZCLLockUsage{"ZCL_Lock_Usage", plain("ZCL_Lock_Usage"), {version, "action", isFirstZCL_LockPanel}};
constexpr Event kZCLWallet{"ZCL_Wallet", plain("ZCL_Wallet"), {version, "action"}};
// Validation and recovery are both optional, so one check need not report both.
constexpr Event kZCLWalletPinCheck{"ZCL_Wallet_PIN_Check", plain("ZCL_Wallet_PIN_Check"),
    {version, "Wallet_Balance", given("PIN_Validation"), given("PIN_Recovery")}};
constexpr Event kZCLWalletWithdrawal{"ZCL_Wallet_Withdrawal", plain("ZCL_Wallet_Withdrawal"),
    {version, "action", "Wallet_Balance", "Withdrawal_Method"}};
constexpr Event kZCLReferralSent{"ZCL_Referral_Sent", plain("ZCL_Referral_Sent"),
    {version, "Referral_Success", "Referral_Reward"}};

// Sharing, rating and failures.
constexpr Event kSocialSharing{"Social_Sharing", plain("Social_Sharing"),
    {version, "Share_Moment", "Share_Media", "Type_Of_Match"}};
// The key is Action with a capital letter, where the other events use action. Keys are plain
// strings, so the two are different parameters.
constexpr Event kReviewRating{"Review_Rating", plain("Review_Rating"),
    {version, "Action", "match_id", "Rating", given(typeOfMatch)}};
constexpr Event kFailureDetection{"Failure_Detection", plain("Failure_Detection"), {version, "Source", "Type"}};

// The auction. The dashboard's event is sent under the name of `kAuctionResume`: the reports know it by that name.
constexpr Event kAuctionResume{"Auction_Resume", plain("Auction_Resume"), {version, "action"}};
// As the name is shared with kAuctionResume, the user_team parameter is what tells the two apart
// in the reports. It comes first here but last in AuctionDashboard.
constexpr Event kAuctionDashboard{"Auction_Resume", plain("Auction_Resume"), {version, "user_team", "action"}};
constexpr Event kAuctionCenter{"Auction_Center", plain("Auction_Center"), {version, "action"}};
constexpr Event kAuctionEnd{"Auction_End", plain("Auction_End"), {version, "action", "wallet_status", "squad_status"}};
constexpr Event kAuctionPause{"Auction_Pause", plain("Auction_Pause"), {version, "action"}};

// Realtime matches.
constexpr Event kMpMatchmaking{"Mp_Matchmaking", plain("Mp_Matchmaking"),
    {version, "ping_speed", "mode", "overs", "state", "match_id", "room_action", when(isSearchOver, "opponent_type"),
     when(isSearchOver, "matchmaking_time"), when(isGivenAfterSearch, "failure_reason")}};
// On a menu screen the opponent and the teams may not be known yet, so they are optional here,
// while kMpCutscene and kMpConnection list opponent_type without a condition. The ping is reported
// only once it has been measured.
constexpr Event kMpMenuscreen{"Mp_Menuscreen", plain("Mp_Menuscreen"),
    {version, when(isMeasured, "ping_speed"), "mode", given("opponent_type"), "screen_name", given("user_team"),
     given("opp_team"), "match_id", "room_action"}};
constexpr Event kMpHomescreen{"Mp_Homescreen", plain("Mp_Homescreen"), {version, "action", connection}};
// Both teams find their own values, so MpCutscene has no arguments for them. The key is match_Id
// here and in kMpConnection, but match_id in the other two match events of this group.
constexpr Event kMpCutscene{"Mp_Cutscene", plain("Mp_Cutscene"),
    {version, "ping_speed", "mode", "opponent_type", "cutscene_name", userTeam, opponentTeam, "match_Id",
     given("selected_batsman"), given("selected_bowler"), given("toss_result"), "action"}};
// A count of 0 leaves reconnection_count out, while a count of 2 includes it, so a missing value
// means that there was no reconnection to count.
constexpr Event kMpConnection{"Mp_Connection", plain("Mp_Connection"),
    {version, "mode", "ping_speed", "opponent_type", "disconnection_reason", "state", "match_Id", "mp_state",
     when(isPositive, "reconnection_count")}};

// clang-format on

}  // namespace analytics
