/*
 * Reports what happens around a match: menus and settings, ads and economy, tournaments, the card
 * mode, the cash league, sharing, the auction and the steps of realtime play. Each method runs a
 * fill function inside AnalyticsEvent::report, which sends and logs the event and keeps exceptions
 * from the caller. The four tournament and tour events send early and then put one more parameter
 * for the log. Most values come from the caller as text, while connection, match type and versions
 * are looked up here. The nameOf overloads turn enumerators into the names that events carry.
 */
#include <array>
#include <stdexcept>

#include "core/analytics_event.hpp"
#include "core/analytics_event_system.hpp"
#include "core/game_profile_manager.hpp"
#include "core/match_facts.hpp"
#include "core/user_preferences.hpp"
#include "economy/economy_config.hpp"
#include "engine/graphics/quality.hpp"
#include "match/game_mode.hpp"
#include "shell/game_utility.hpp"

// The events of everything outside a running match: menus, economy and modes.

namespace {

using Event = AnalyticsEvent;
using Text = std::string_view;

Text onOff(bool on) { return on ? "On" : "Off"; }
Text botOrUser(bool bot) { return bot ? "bot" : "user"; }

// Throws instead of returning null, so it belongs inside a fill function, where report() catches
// the exception and gives up the event.
const UserProfile& currentProfile() {
  const auto& manager = GameProfileManager::instance;
  if (!manager || !manager->currentUser) throw std::runtime_error("there is no profile");
  return *manager->currentUser;
}

}  // namespace

std::string_view nameOf(MenuButtonsName button) {
  // The enumerator's number is the index, so the names have to stay in the order of the enum: 0
  // gives "None" and 12 gives "KovaJourney". A new enumerator needs its name at the same place.
  constexpr std::array<Text, 15> kNames = {
      "None",       "WTC",  "CustomTour", "ZCL",     "KovaCareer",  "LiveEvent",       "TestMatch",   "Quick",
      "Tournament", "Bags", "PVP",        "Auction", "KovaJourney", "Multiplayer1vs1", "GreedyNative"};
  // A number past the end throws std::out_of_range instead of reading outside the array. The view
  // stays valid after the return because it points to a string literal.
  return kNames.at(static_cast<std::size_t>(button));
}
std::string_view nameOf(MpScreenNames screen) {
  // Here "None" stands last, at index 8, and 0 is "OverSelection", so a zero-initialized value
  // names a real screen.
  constexpr std::array<Text, 9> kNames = {"OverSelection",   "Matchmaking",      "TeamSelection",
                                          "EditSquadScreen", "StadiumSelection", "ModeSelection",
                                          "JoinRoom",        "CreateRoom",       "None"};
  // Throws for 9 and above; in MpMenuscreen this means that the event is not sent.
  return kNames.at(static_cast<std::size_t>(screen));
}
std::string_view nameOf(SharePoint point) {
  constexpr std::array<Text, 5> kNames = {"FIRST_SCORE", "TOP_3", "HIGHSCORE", "CASH_WIN", "HOF_3"};
  // The same bounds rule: 4 gives "HOF_3", and 5 throws.
  return kNames.at(static_cast<std::size_t>(point));
}

// App, menus and settings.

void AnalyticsEventSystem::Splash_Screen(Text action) {
  Event::report("Splash_Screen", [&](Event& e) {
    // The member is set in start(), so the splash event depends on that having run.
    e.given("installation_Source", installationSource);
    e({{"user_connection", Event::connection()}, {"action", action}});
  });
}

void AnalyticsEventSystem::Google_play_services(Text action, Text type, Text location, Text failureReason) {
  Event::report("Google_play_services", [&](Event& e) {
    // Putting parameters returns the event itself, which is what allows the failure reason to be
    // chained on.
    e({{"action", action}, {"type", type}, {"location", location}}).given("failure_reason", failureReason);
  });
}

void AnalyticsEventSystem::TD_Tutorial(Text action) {
  Event::report("Tutorial", [&](Event& e) { e("action", action); });
}

void AnalyticsEventSystem::TDHomescreen(Text action) {
  Event::report("Homescreen", [&](Event& e) {
    e("action", action);
    // Puts its key between the action and the user type on the first visit, and nothing at all on
    // later ones.
    e.markFirstTime();
    e({{"user_type", Event::userType()}, {"user_connection", Event::connection()}});
  });
}

void AnalyticsEventSystem::GameSettings(bool isGraphicsUpdated) {
  Event::report("Game_Settings", [&](Event& e) {
    // A reference without a null test: the preferences have to be loaded before the settings can
    // be reported.
    UserPreferences& settings = *UserPreferences::p;
    // Commentary has two values, so whatever is not English is reported as "Hindi"; a third
    // language would need its own case.
    e({{"Graphics_Setting", engine::quality().name},
       {"Is_Graphics_Updated", Event::yesNo(isGraphicsUpdated)},
       {"Controls", GetCurrentControls()},
       {"Replay", onOff(settings.IsReplayActive())},
       {"Sound", onOff(settings.IsSoundActive())},
       {"Commentary", settings.IsEnglishActive() ? "English" : "Hindi"}});
  });
}

void AnalyticsEventSystem::StadiumScreenEvent() {
  Event::report("Stadium_Screen", [](Event& e) {
    // The screen can be open with no match type chosen. value_or then gives the name of
    // GameModes::None, where value() would throw and lose the event.
    e({{"user_connection", Event::connection()},
       {"user_type", Event::userType()},
       {"game_mode", nameOf(MatchFacts::typeOfMatch().value_or(GameModes::None))},
       {"app_version", appVersion}});
  });
}

// Ads and economy.

void AnalyticsEventSystem::AdsEvent(Text adType, Text action, Text ad_network, Text ad_location, Text failedReason,
                                    Text adSourceName) {
  Event::report("Ads_Event", [&](Event& e) {
    // Uses the version stored by start() instead of asking the build settings for each ad.
    e({{"app_version", appVersion},
       {"user_connection", Event::connection()},
       {"action", action},
       {"ad_type", adType},
       {"ad_network", ad_network},
       {"ad_source_name", adSourceName},
       {"ad_location", ad_location}});
    // "None" is how a caller says that nothing failed. An empty reason is not the same and would
    // be put.
    if (failedReason != "None") e("Fail_Reason", failedReason);
    // Ads also appear outside matches; the check keeps the match's type and key out of those
    // events.
    if (GameUtility::IsGameSceneRunning()) e({{"Type_Of_Match", GetTypeOfMatch()}, {"match_id", MatchFacts::key()}});
  });
}

void AnalyticsEventSystem::Economy_Store(Text txn_source, Text txn_type, Text item_name, Text amount, Text currency) {
  Event::report("Economy_Store", [&](Event& e) {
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
  Event::report("Economy_Resources", [&](Event& e) {
    e({{"economy_config_version", EconomyConfig::version},
       {"flow_type", flowType},
       {"item_type", itemType},
       {"item_source", itemSource}});
    // Put at this point so that the item's name follows its source in the event; the order of the
    // calls is the order of the parameters.
    e.given("item_name", itemname);
    e({{"amount", amount}, {"resource_currency", resourceCurrency}});
    // The caller decides whether ticket slots matter for this flow. Without the flag no profile is
    // needed.
    if (addTicketCapacity) {
      // Without a profile this throws, and the whole event is dropped instead of going out without
      // the capacity.
      const UserProfile& profile = currentProfile();
      // Free slots are the slots less the tickets held: 10 slots and 7 tickets give 3. The
      // subtraction is done in 64 bits and may go below zero, so 12 tickets in 10 slots give -2.
      e({{"total_slot_capacity", profile.ticketSlots},
         {"free_slot_capacity", std::int64_t{profile.ticketSlots} - profile.Tickets()}});
    }
    // Resources also change outside matches, where GetTypeOfMatch answers with an empty text.
    e.given("match_id", matchId).given("Type_Of_Match", GetTypeOfMatch());
  });
}

// Tournaments and tours.

void AnalyticsEventSystem::Tournament_Start(Text tourId, bool isPurchased, Text tourName, Text userTeam,
                                            Text totalOvers, Text difficulty) {
  Event::report("Tournament_Start", [&](Event& e) {
    // The flag becomes a word: a purchased tournament was unlocked by "Tickets", any other by
    // "Gameplay".
    e({{"Tournament_ID", tourId},
       {"Unlock_Method", isPurchased ? "Tickets" : "Gameplay"},
       {"Tournament_Name", tourName},
       {"user_team", userTeam},
       {"Overs", totalOvers},
       {"Difficulty", difficulty},
       {"user_connection", Event::connection()}});
    // Sends now, so that the config flag below stays out of what the service receives.
    e.send();
    e("Is_Local_QXConfig", Event::isLocalConfig());
  });
}

void AnalyticsEventSystem::Tournament_End(Text tourId, Text tourName, Text tResult, Text tMatchesPlayed,
                                          Text tMatchesRemaining, Text isAbandoned, Text currentStage,
                                          Text lastMatchResult) {
  Event::report("Tournament_End", [&](Event& e) {
    // The counts, the result and the abandoned flag are text made by the caller; nothing here
    // checks that played and remaining matches add up.
    e({{"Tournament_ID", tourId},
       {"Tournament_Name", tourName},
       {"Tournament_Result", tResult},
       {"Matches_Played", tMatchesPlayed},
       {"Matches_Remaining", tMatchesRemaining},
       {"Is_Abandoned", isAbandoned},
       {"Tournament_Stage", currentStage},
       {"Last_Match_Result", lastMatchResult},
       {"user_connection", Event::connection()}});
    // Everything the service should know about the end of a tournament has to be put above this
    // line.
    e.send();
    e("Is_Local_QXConfig", Event::isLocalConfig());
  });
}

void AnalyticsEventSystem::TDCustom_Tour_Start(Text Tour_ID, Text user_team, Text opp_team, Text ODI_Matches,
                                               Text T20_Matches, Text Test_Matches) {
  Event::report("Custom_Tour_Start", [&](Event& e) {
    // The matches are counted per format, and the same Tour_ID appears in Custom_Tour_End, which
    // lets the two events be paired.
    e({{"Tour_ID", Tour_ID},
       {"user_team", user_team},
       {"opp_team", opp_team},
       {"ODI_Matches", ODI_Matches},
       {"T20_Matches", T20_Matches},
       {"Test_Matches", Test_Matches},
       {"user_connection", Event::connection()}});
    // From here on parameters reach the log alone, as in the tournament events.
    e.send();
    e("Is_Local_QXConfig", Event::isLocalConfig());
  });
}

void AnalyticsEventSystem::TDCustom_Tour_End(Text Tour_ID, Text ODI_Matches_Won, Text T20_Matches_Won,
                                             Text Test_Matches_Won, Text ODI_Series_Result, Text T20_Series_Result,
                                             Text Test_Series_Result, Text Is_ODI_Abandoned, Text Is_T20_Abandoned,
                                             Text Is_Test_Abandoned, Text Is_Tour_Abandoned) {
  // Ten of the arguments are result texts of the same type in a row, so the compiler will not
  // notice two of them swapped; compare the order with the declaration when changing a call.
  Event::report("Custom_Tour_End", [&](Event& e) {
    // Is_First_Time is a constant here and not the outcome of markFirstTime, so no preference key
    // is read or used up.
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
       {"user_connection", Event::connection()}});
    // The last point at which a result can still be added for the service.
    e.send();
    e("Is_Local_QXConfig", Event::isLocalConfig());
  });
}

// The card mode.

void AnalyticsEventSystem::KovaCareer_FTUE(bool Add_Batsman, bool Add_Bowler, bool Add_AllRounder,
                                           bool Add_WicketKeeper, bool Add_Captain, bool Swap_Player,
                                           bool Swap_WicketKeeper, bool Save_Team, bool View_Welcome) {
  Event::report("KovaCareer_FTUE", [&](Event& e) {
    // The steps are reported as a snapshot: each event carries all nine, done or pending, and not
    // just the step that changed.
    const auto state = [](bool done) -> Text { return done ? "done" : "pending"; };
    e({{"user_connection", Event::connection()},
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
  Event::report("KovaCareer_TeamCreation", [&](Event& e) {
    // This event spells its flags in lower case, so Event::yesNo is not a replacement.
    const auto state = [](bool yes) -> Text { return yes ? "yes" : "no"; };
    // The two card counts are passed as numbers and become text when put; a count of 0 is put as
    // well.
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
  Event::report("KovaCareer_CardUpgrade", [&](Event& e) {
    // The coins, stars and level are passed on as given, so whether they describe the card before
    // or after the upgrade is decided by when the caller reports.
    e({{"Coins_Count", Coins_Count},
       {"Stars_Count", Stars_Count},
       {"Card_Type", Card_Type},
       {"Current_Card_Level", Current_Card_Level},
       {"Card_Role", Card_Role}});
  });
}

void AnalyticsEventSystem::KovaCareer_BagDrop(CricketBagIds bagId, bool isProBagEmpty, bool isChampionBagEmpty,
                                              bool isStarBagEmpty) {
  Event::report("KovaCareer_Bagdrop", [&](Event& e) {
    // The flags say that a slot is empty, so true gives "Empty"; passing "has a bag" instead would
    // turn the report around.
    const auto slot = [](bool empty) -> Text { return empty ? "Empty" : "Full"; };
    // An id that is neither the champion nor the star bag is reported as "pro_bag", so a new kind
    // of bag needs a case here.
    const Text bag = bagId == CricketBagIds::championbag ? "champion_bag"
                     : bagId == CricketBagIds::starbag   ? "star_bag"
                                                         : "pro_bag";
    // The match type is put without a condition, so a bag dropped outside a running match carries
    // an empty Type_Of_Match.
    e({{"Type_Of_Match", GetTypeOfMatch()},
       {"Bag_Type", bag},
       {"Pro_Bag_Slot", slot(isProBagEmpty)},
       {"Champion_Bag_Slot", slot(isChampionBagEmpty)},
       {"Star_Bag_Slot", slot(isStarBagEmpty)}});
  });
}

// The cash league.

void AnalyticsEventSystem::ZCLHomescreen(Text action, bool isReferred) {
  Event::report("ZCL_Homescreen", [&](Event& e) {
    e("action", action);
    // Present or absent: a player who was not referred gets no key, and not "False".
    if (isReferred) e("Is_Referred", "True");
    e.markFirstTime();
  });
}
void AnalyticsEventSystem::ZCLLockUsage(Text action) {
  Event::report("ZCL_Lock_Usage", [&](Event& e) {
    e("action", action);
    // The key for the mark comes from the event's kind, so this method does not have to name it.
    e.markFirstTime();
  });
}
void AnalyticsEventSystem::ZCLWallet(Text action) {
  Event::report("ZCL_Wallet", [&](Event& e) { e("action", action); });
}
void AnalyticsEventSystem::ZCLWalletPinCheck(Text currentBalance, bool isPinValidated, bool isPinRecovery,
                                             bool onPinCallback) {
  Event::report("ZCL_Wallet_PIN_Check", [&](Event& e) {
    e("Wallet_Balance", currentBalance);
    // Puts one of two keys and ignores the flag of the other. With onPinCallback true and
    // isPinValidated false the event carries PIN_Validation "False", whatever isPinRecovery says.
    if (onPinCallback)
      e("PIN_Validation", Event::trueFalse(isPinValidated));
    else
      e("PIN_Recovery", Event::trueFalse(isPinRecovery));
  });
}
void AnalyticsEventSystem::ZCLWalletWithdrawal(Text action, Text currentBalance, Text withdrawalMethod) {
  Event::report("ZCL_Wallet_Withdrawal", [&](Event& e) {
    // The balance is text from the caller and is not read from the wallet here, so it is as
    // current as what the caller passes.
    e({{"action", action}, {"Wallet_Balance", currentBalance}, {"Withdrawal_Method", withdrawalMethod}});
  });
}
void AnalyticsEventSystem::ZCLReferralSent(Text ReferralSuccess, Text ReferralReward) {
  Event::report("ZCL_Referral_Sent",
                [&](Event& e) { e({{"Referral_Success", ReferralSuccess}, {"Referral_Reward", ReferralReward}}); });
}

// Sharing, rating and failures.

void AnalyticsEventSystem::SocialSharing(Text ShareMedia, Text ShareMoment) {
  Event::report("Social_Sharing", [&](Event& e) {
    // In a match the current type is used. Outside one GetTypeOfMatch would be empty, so the type
    // remembered by MatchStart stands in: sharing from a menu after a tournament match still says
    // "Tournament".
    e({{"Share_Moment", ShareMoment},
       {"Share_Media", ShareMedia},
       {"Type_Of_Match", GameUtility::IsGameSceneRunning() ? GetTypeOfMatch() : lastPlayedMatchType}});
  });
}
void AnalyticsEventSystem::ReviewRating(Text action, Text matchId, int rating) {
  Event::report("Review_Rating", [&](Event& e) {
    // The key is Action with a capital A, unlike the action of most other events, and keys are
    // compared as text.
    e({{"Action", action}, {"match_id", matchId}, {"Rating", rating}}).given("Type_Of_Match", GetTypeOfMatch());
  });
}
void AnalyticsEventSystem::FailureDetection(Text source, Text type) {
  Event::report("Failure_Detection", [&](Event& e) { e({{"Source", source}, {"Type", type}}); });
}

// The auction.

void AnalyticsEventSystem::AuctionResume(Text action) {
  Event::report("Auction_Resume", [&](Event& e) { e("action", action); });
}
void AnalyticsEventSystem::AuctionDashboard(Text action, Text user_team) {
  Event::report("Auction_Resume", [&](Event& e) { e({{"user_team", user_team}, {"action", action}}); });
}
void AnalyticsEventSystem::AuctionCenter(Text action) {
  Event::report("Auction_Center", [&](Event& e) { e("action", action); });
}
void AnalyticsEventSystem::AuctionEnd(Text action, Text wallet_status, Text squad_status) {
  Event::report("Auction_End", [&](Event& e) {
    // The three texts describe the same moment, so the caller should read wallet and squad status
    // before anything changes them.
    e({{"action", action}, {"wallet_status", wallet_status}, {"squad_status", squad_status}});
  });
}
void AnalyticsEventSystem::AuctionPause(Text action) {
  Event::report("Auction_Pause", [&](Event& e) { e("action", action); });
}

// Realtime matches.

void AnalyticsEventSystem::MpMatchmaking(Text state, Text mode, Text pingSpeed, bool isOpponentBot, int selectedOvers,
                                         int matchmaking_time, Text matchId, Text failureReason, Text roomAction) {
  Event::report("Mp_Matchmaking", [&](Event& e) {
    // Put for each state, started or not, so that the events of one search can be told apart by
    // state.
    e({{"ping_speed", pingSpeed},
       {"mode", mode},
       {"overs", selectedOvers},
       {"state", state},
       {"match_id", matchId},
       {"room_action", roomAction}});
    // While a search is starting, the bot flag, the time and the failure reason are ignored, so
    // callers may pass placeholders for them. Any other state puts opponent_type and
    // matchmaking_time, even a time of 0.
    if (state != "started")
      e({{"opponent_type", botOrUser(isOpponentBot)}, {"matchmaking_time", matchmaking_time}})
          .given("failure_reason", failureReason);
  });
}
void AnalyticsEventSystem::MpMenuscreen(MpScreenNames screenName, Text mode, Text pingSpeed, Text matchId,
                                        bool isOpponentBot, Text userTeam, Text opponentTeam, Text roomType) {
  Event::report("Mp_Menuscreen", [&](Event& e) {
    // The text "0" stands for a ping that has not been measured and is left out; "45" is put. The
    // other realtime events put the ping as it comes.
    if (pingSpeed != "0") e("ping_speed", pingSpeed);
    e("mode", mode);
    // On the screen for choosing the overs isOpponentBot is ignored; on the others it decides
    // between "bot" and "user".
    if (screenName != MpScreenNames::OverSelection) e("opponent_type", botOrUser(isOpponentBot));
    e("screen_name", nameOf(screenName)).given("user_team", userTeam).given("opp_team", opponentTeam);
    // The argument roomType is reported under room_action, the same key that MpMatchmaking uses.
    e({{"match_id", matchId}, {"room_action", roomType}});
  });
}
void AnalyticsEventSystem::MpHomeScreen(Text action) {
  Event::report("Mp_Homescreen", [&](Event& e) { e({{"action", action}, {"user_connection", Event::connection()}}); });
}
void AnalyticsEventSystem::MpCutscene(Text cutsceneName, Text mode, Text pingSpeed, bool isOpponentBot, Text action,
                                      Text selectedBowler, Text selectedBatsman, Text tossResult) {
  Event::report("Mp_Cutscene", [&](Event& e) {
    // Needs a match that is set up. Without one value() throws before anything is put, and no
    // event is sent.
    const MatchFacts::SetUp match = MatchFacts::setUp().value();
    // The teams and the match key come from the match itself and not from the caller. The key is
    // spelled match_Id here and in MpConnection, but match_id in the other two realtime events
    // that carry it.
    e({{"ping_speed", pingSpeed},
       {"mode", mode},
       {"opponent_type", botOrUser(isOpponentBot)},
       {"cutscene_name", cutsceneName},
       {"user_team", match.yourTeam},
       {"opp_team", match.opponentTeam},
       {"match_Id", MatchFacts::key()}});
    e.given("selected_batsman", selectedBatsman).given("selected_bowler", selectedBowler);
    // The action comes last, after the optional parameters, so its place in the event varies with
    // how many of them are put.
    e.given("toss_result", tossResult)("action", action);
  });
}
void AnalyticsEventSystem::MpConnection(Text disconectionReason, Text mode, Text pingSpeed, bool isOpponentBot,
                                        Text mpState, Text matchId, Text state, int reconnectionCount) {
  Event::report("Mp_Connection", [&](Event& e) {
    // mpState and state are separate texts for separate keys. As both have the same type, swapping
    // them in a call compiles and mixes up the two.
    e({{"mode", mode},
       {"ping_speed", pingSpeed},
       {"opponent_type", botOrUser(isOpponentBot)},
       {"disconnection_reason", disconectionReason},
       {"state", state},
       {"match_Id", matchId},
       {"mp_state", mpState}});
    // A connection that was never restored has no count to report: 0 is left out, 2 is put.
    if (reconnectionCount > 0) e("reconnection_count", reconnectionCount);
  });
}
