#pragma once

#include <memory>
#include <string>
#include <vector>

#include "contests/contest_records.hpp"
#include "engine/event.hpp"
#include "engine/single.hpp"
#include "engine/ui/sprite.hpp"

struct ContestUser;
struct Over;

/// The contest screen that is in front.
enum class ZCLScreenNames : int {
  DASHBOARD,
  CONTESTLISTSCREEN,
  CONTESTINFOSCREEN,
  CONTESTHISTORYSCREEN,
  HALLOFFAMESCREEN,
  WALLETSCREEN,
  WALLETHISTORYSCREEN,
  TRANSACTIONDETAILSCREEN,
  TRANSACTIONDETAILSAFTERPAYMENT,
  SHAREEARNSCREEN,
  SHAREHISTORYSCREEN,
  TRANSACTIONDASHBOARDSCREEN,
  ZCLWEEKLYMONTHLY,
  SETUPPINPOPUP,
  WALLETPINPOPUP,
  RECOVERPINPOPUP,
  TRANSACTIONCHARGESPOPUP,
  CONFIRMACOUNTNUMBERPOPUP,
  FAQPOPUP,
  POINTLISTPOPUP,
  USERREWARDPOPLIST,
  NONE
};

/// The contests' data while the game runs: the player's profile on the contest server, the contests by their state, and
/// the one being played.
class CashLeagueContestHandler : public engine::Single<CashLeagueContestHandler> {
 public:
  using Contest = std::shared_ptr<LiveActiveContest>;
  using Contests = std::vector<Contest>;

  /// True while the contests' screens are open, and during a contest match.
  bool isZCLModePlaying = false;
  /// The player's profile on the contest server; empty until the login. Kept in memory only.
  std::shared_ptr<CLUserProfile> userProfile = std::make_shared<CLUserProfile>();
  UserDataForLogin userLoginProfile;

  // The contests by their state, which the device's clock decides. Open ones are sorted by their end, coming ones by
  // their start, and those that wait for a result by their end, latest first.
  Contests liveContestList, upComingContestList, expiredResultPendingContestList, expiredResultDeclaredContestList,
      liveWeeklyContestList, liveMonthlyContestList;
  /// Campaigns that have an open contest.
  std::vector<int> activeCampaignId;
  /// Raised when the lists above were rebuilt.
  engine::Event<> contestsChanged;
  /// The contest that the player has chosen. Never null.
  Contest currentSelectedContest = std::make_shared<LiveActiveContest>();

  /// The last innings played, as it is posted to the server.
  std::vector<CashLeagueInningData> inningData;
  std::string inningDataString;
  std::vector<std::shared_ptr<Over>> InningOvers;

  engine::ui::Sprite userPic;
  UserRewardList userReward;
  /// Raised when new prizes were fetched, and when the player has seen them.
  engine::Event<> prizesChanged;
  /// Boards whose prizes were shown since the game started.
  std::vector<std::string> viewedLeaderboardID;
  ZCLScreenNames currentScreen = ZCLScreenNames::NONE;
  bool isCampaignApiInProgress = false;
  CampaignInfoText CampaignInfo;
  /// The board that was shown last.
  std::string currentLeaderboardID;

  /// The player's profile on the contest server; its fields are empty before the login.
  LoginZCLProfileData& profile();
  ContestUser user();
  /// The picture of a campaign; none for the weekly and monthly boards.
  static engine::ui::Sprite CampaignSprites(int campaignID);

  // The last contest whose prize the player has seen: as the server knows it, and as this device does. -1 for none.
  int LastContestViewedID();
  void setLastContestViewedID(int contestID);
  int ViewedContestID();
  void setViewedContestID(int contestID);
  bool hasUnseenPrize();

  // Campaigns and their contests.
  /// Fetches the campaigns unless they are known, and opens the dashboard if asked to. One reply covers some days.
  void ZCLCampaignApiCall(bool goToDashboard);
  /// Sorts all contests into the lists again by the current time. Asks the server for more if no contest is to come, or
  /// if results may be out.
  void RefreshCampaignLists();
  void SetUpCampaigns(const CashLeagueCampaignData& allCampaignData);
  void ClearLists();
  static Contest GetContest(const CampaignContest& data);
  void AddToList(const Contest& contest, std::string_view status);
  void SortLists();
  /// Removes these contests for good: from the lists, and from the reply that the lists are built from.
  void UpdateCampaigns(const std::vector<int>& endedContestId);
  static bool isCampaignActive(std::int64_t validFrom, std::int64_t validTo);
  static bool isUpComingCampaign(const std::string& validFrom, const std::string& validTo);

  // Prizes that the player has not seen yet.
  void ContestRewardNotifiedApiCall();
  /// Asks for new prizes, with a loading screen. Without a connection it offers to try again.
  void getRewardNotificationApi();
  /// Shows new prizes if a contest screen is open and no dialog is.
  void EnableUserRewardScreen(bool showPopUP);
  /// Tells the server that the player has seen the prizes, so that it sends them no more.
  void UpdateRewardNotificationApi();
  void UpdateUserRewardNotificationApiCall();

  /// Deletes everything that belongs to this player, because another one signs in.
  void forgetPlayer();

  /// Hides the shared loading screen and shows a message.
  static void showAlertPopup(std::string_view heading, std::string_view message);

 private:
  void wake() override;
  std::string ofUser(std::string_view key) { return std::string(key) + profile().userID; }
  std::vector<Contests*> allLists();

  std::int64_t campaignsAskedAt_ = 0;
};

inline CashLeagueContestHandler& contests() { return *CashLeagueContestHandler::instance; }
/// The contest that the player has chosen.
inline LiveActiveContest& contest() { return *contests().currentSelectedContest; }
