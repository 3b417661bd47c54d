/*
 * Gives the rest of the game static calls for reporting what happens, from the start of a session
 * through menus, ads and tournaments to a lost connection. Callers pass short texts and flags, or
 * a filled struct for the start and end of a match, and these become the named text parameters of
 * an event. What a caller does not pass, such as the control scheme, has to come from the static
 * fields or from the game's own state. The fields are shared by the whole program, and version and
 * source are empty until the component has started.
 */
#pragma once

#include <string>
#include <string_view>

#include "engine/ordered_map.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"

enum class GameModes : int;

/// What analytics reports when a match starts.
struct MatchStartEvent {
  // All members are strings side by side, so a positional initialiser with user_team and opp_team
  // swapped still compiles; this order is the only guide. A member left out is an empty string.
  std::string batting_bowling, user_team, opp_team, overs, typeOfMatch, match_id, GameMode, Difficulty, Stadium, Pitch,
      MatchCondition;
};

/// What analytics reports when a match has ended. Counts are texts, too.
struct MatchEndEvent {
  // The run counts start with boundaries and then go down: no_4, no_6, no_3_more, no_2, no_1.
  // Values filled in ascending order would compile and land under the wrong counts.
  std::string result, runs, difficulty, balls_faced, no_4, no_6, no_3_more, no_2, no_1, upShots, downShots, leftShots,
      rightShots, playerTeam, aiTeam, totalOvers, typeOfMatch, match_id;
};

/// What analytics reports, in addition, about a match of the cash league.
struct ZCLMatchEventAttributes {
  std::string ContestPrizePool;
  /// The player's rank in the contest so far. 0 or less: no rank, and nothing is sent.
  int LastContestRank = 0;
  std::string CampaignName;
  std::string WalletBalance;
  bool isRetryMatch = false;
};

// Values count from 0, so OverSelection is 0 and None is 8. A value-initialised MpScreenNames is
// therefore OverSelection; code without a screen has to say None itself.
enum class MpScreenNames {
  OverSelection,
  Matchmaking,
  TeamSelection,
  EditSquadScreen,
  StadiumSelection,
  ModeSelection,
  JoinRoom,
  CreateRoom,
  None,
};
std::string_view nameOf(MpScreenNames screen);
// An enum class without a stated type is an int, which lets KovaCareer_BagDrop take a bag by value
// here. The full definition has to keep that type.
enum class CricketBagIds;

/// Builds and sends every analytics event. An event never fails for its caller. All operations are static; the
/// component itself only stores version and source when the game starts.
class AnalyticsEventSystem : public engine::Single<AnalyticsEventSystem> {
 public:
  using Text = std::string_view;
  using Parameters = engine::OrderedMap<std::string, std::string>;

  static inline std::string installationSource;
  static inline std::string appVersion;
  /// True once the player has changed the control scheme in the settings. A new session clears it.
  static inline engine::PerGame<bool> didPLayerChangeControlScheme = false;
  static inline engine::PerGame<std::string> controlScheme;
  static inline engine::PerGame<std::string> lastPlayedMatchType;

  static std::string getCurrentAppVersion();
  /// The current match's mode while a match is open, else "".
  static std::string GetTypeOfMatch();
  static std::string GetCurrentControls();
  static void RegisterEvent(Text eventName, const Parameters& parameters);
  static void EventDataLog(Text eventName, const Parameters& parameters);
  static bool IsInstalledThroughReferral(Text googleId);
  static void setReferredInstall(Text googleId, int val);

  // Sessions and matches.
  static void TDStart_session();
  // Only two of the five quoted values in kEndSession arrive as arguments. The session time and
  // both control scheme values have to be gathered by the method.
  static void TDEnd_Session(Text pageBeforeExit, Text adImpact);
  static void MatchStart(Text typeOfMatch, Text tournamentId = {}, Text customTourId = {}, Text pvpvLeagueName = {},
                         const ZCLMatchEventAttributes* cashLegueData = nullptr, bool isZJRetriedMatch = false,
                         Text levelZJ = "1");
  static void TDMatch_start(const MatchStartEvent& matchStartData, Text tournamentId = {}, Text customTourId = {},
                            Text League_Name = {}, const ZCLMatchEventAttributes* zclMatchData = nullptr,
                            bool isZJRetriedMatch = false, Text levelZJ = "1");
  // An end without a stated reason counts as completed. As endReason comes last, a caller with
  // another reason has to write out the five optional arguments before it.
  static void TDMatch_End(const MatchEndEvent& matchEndData, Text tournamentId = {}, Text customTourId = {},
                          Text League_Name = {}, bool isZJRetriedMatch = false, Text levelZJ = "1",
                          Text endReason = "completed");
  // The flag stands before the level, and a string literal converts to bool: PauseEvent("Resume",
  // id, "3") compiles, sets isZJRetriedMatch to true and leaves levelZJ at "1". Write the flag out
  // before a level.
  static void PauseEvent(Text action, Text match_id, bool isZJRetriedMatch = false, Text levelZJ = "1");
  static void Test_Match_start(Text overs, Text difficulty, Text user_team, Text opp_team, Text match_id);
  static void Test_Match_Inning(Text action, Text which_inning, Text which_day, Text runs, Text overs, Text difficulty,
                                Text user_team, Text opp_team);
  // The eight arguments line up one for one with the quoted parameters of kTestMatchEnd, where
  // result takes the place of action.
  static void Test_Match_End(Text result, Text runs, Text totalOvers, Text overs_completed, Text difficulty,
                             Text playerTeam, Text aiTeam, Text match_id);
  static void FieldingEvent(Text FieldingSelected, Text noOfFieldingChangesinThisMatch, Text action, Text match_id);

  // App, menus and settings.
  static void Splash_Screen(Text action);
  static void Google_play_services(Text action, Text type, Text location, Text failureReason);
  static void TD_Tutorial(Text action);
  static void TDHomescreen(Text action);
  // Only the graphics flag is passed. Controls, replay, sound and commentary are quoted in
  // kGameSettings as well, so the method has to look them up.
  static void GameSettings(bool isGraphicsUpdated);
  static void StadiumScreenEvent();

  // Ads and economy.
  static void AdsEvent(Text adType, Text action, Text ad_network, Text ad_location, Text failedReason,
                       Text adSourceName);
  static void Economy_Store(Text txn_source, Text txn_type, Text item_name, Text amount, Text currency);
  // The optional itemname follows the currency here, although kEconomyResources lists item_name
  // before the amount.
  static void Economy_Resources(Text flowType, Text itemType, Text itemSource, Text amount, Text resourceCurrency,
                                Text itemname = {}, Text matchId = {}, bool addTicketCapacity = false);

  // Tournaments and tours.
  static void Tournament_Start(Text tourId, bool isPurchased, Text tourName, Text userTeam, Text totalOvers,
                               Text difficulty);
  // isAbandoned is a text, unlike the bool isPurchased of Tournament_Start, so a caller has to
  // turn its flag into words first.
  static void Tournament_End(Text tourId, Text tourName, Text tResult, Text tMatchesPlayed, Text tMatchesRemaining,
                             Text isAbandoned, Text currentStage, Text lastMatchResult);
  static void TDCustom_Tour_Start(Text Tour_ID, Text user_team, Text opp_team, Text ODI_Matches, Text T20_Matches,
                                  Text Test_Matches);
  static void TDCustom_Tour_End(Text Tour_ID, Text ODI_Matches_Won, Text T20_Matches_Won, Text Test_Matches_Won,
                                Text ODI_Series_Result, Text T20_Series_Result, Text Test_Series_Result,
                                Text Is_ODI_Abandoned, Text Is_T20_Abandoned, Text Is_Test_Abandoned,
                                Text Is_Tour_Abandoned);

  // The card mode.
  static void KovaCareer_FTUE(bool Add_Batsman, bool Add_Bowler, bool Add_AllRounder, bool Add_WicketKeeper,
                              bool Add_Captain, bool Swap_Player, bool Swap_WicketKeeper, bool Save_Team,
                              bool View_Welcome);
  static void KovaCareer_TeamCreation(bool Is_Team_Updated, bool Is_Captain_Updated, bool Is_BattingOrder_Updated,
                                      bool Is_Data_Saved, int Gold_Cards_Selected, int Common_Cards_Selected);
  static void KovaCareer_CardUpgrade(int Coins_Count, int Stars_Count, Text Card_Type, int Current_Card_Level,
                                     Text Card_Role);
  // The three flags are true for an empty slot, not for a filled one.
  static void KovaCareer_BagDrop(CricketBagIds bagId, bool isProBagEmpty, bool isChampionBagEmpty, bool isStarBagEmpty);

  // The cash league.
  static void ZCLHomescreen(Text action, bool isReferred);
  static void ZCLLockUsage(Text action);
  static void ZCLWallet(Text action);
  static void ZCLWalletPinCheck(Text currentBalance, bool isPinValidated, bool isPinRecovery, bool onPinCallback);
  static void ZCLWalletWithdrawal(Text action, Text currentBalance, Text withdrawalMethod);
  static void ZCLReferralSent(Text ReferralSuccess, Text ReferralReward);

  // Sharing, rating and failures.
  static void SocialSharing(Text ShareMedia, Text ShareMoment);
  static void ReviewRating(Text action, Text matchId, int rating);
  static void FailureDetection(Text source, Text type);

  // The auction.
  static void AuctionResume(Text action);
  static void AuctionDashboard(Text action, Text user_team);
  static void AuctionCenter(Text action);
  static void AuctionEnd(Text action, Text wallet_status, Text squad_status);
  static void AuctionPause(Text action);

  // Realtime matches.
  static void MpMatchmaking(Text state, Text mode, Text pingSpeed, bool isOpponentBot, int selectedOvers,
                            int matchmaking_time, Text matchId, Text failureReason, Text roomAction);
  static void MpMenuscreen(MpScreenNames screenName, Text mode, Text pingSpeed, Text matchId, bool isOpponentBot,
                           Text userTeam, Text opponentTeam, Text roomType);
  static void MpHomeScreen(Text action);
  // The bowler comes before the batsman here but after him in kMpCutscene. Both are texts, so a
  // swapped pair compiles and reports the wrong players.
  static void MpCutscene(Text cutsceneName, Text mode, Text pingSpeed, bool isOpponentBot, Text action,
                         Text selectedBowler, Text selectedBatsman, Text tossResult);
  static void MpConnection(Text disconectionReason, Text mode, Text pingSpeed, bool isOpponentBot, Text mpState,
                           Text matchId, Text state, int reconnectionCount);

 private:
  // Private, as the engine's base class makes this call and game code does not.
  void start() override;
};

/// Name and address of the game's page in social network 1, 2 or 3; "none" for any other number.
struct SocialMediums {
  static constexpr const char* FB = "Facebook";
  static constexpr const char* Insta = "Instagram";
  static constexpr const char* Tiktok = "Tiktok";

  static std::string GetMediumName(int socialId);
  // For an unknown number the result is the word "none" and not an empty string, so a test for
  // emptiness does not catch it.
  static std::string GetMediumURL(int socialId);
};
