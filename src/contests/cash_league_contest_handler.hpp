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

/// The contest screen in front.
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

/// What the contests know for the whole run: the player as the contest server has him, the contests by their state, and
/// the one that is played.
class CashLeagueContestHandler : public engine::Single<CashLeagueContestHandler> {
 public:
  using Contest = std::shared_ptr<LiveActiveContest>;
  using Contests = std::vector<Contest>;

  /// Set while the contests' screens are open, and during a contest match.
  bool isZCLModePlaying = false;
  /// Empty until the login. In memory only.
  std::shared_ptr<CLUserProfile> userProfile = std::make_shared<CLUserProfile>();
  UserDataForLogin userLoginProfile;

  // By state, as judged by the device's clock: the live ones by their end, those to come by their start, the latest end
  // first among those whose result is awaited.
  Contests liveContestList, upComingContestList, expiredResultPendingContestList, expiredResultDeclaredContestList,
      liveWeeklyContestList, liveMonthlyContestList;
  /// Those with a contest that is open.
  std::vector<int> activeCampaignId;
  /// The lists were made anew.
  engine::Event<> contestsChanged;
  /// Never null.
  Contest currentSelectedContest = std::make_shared<LiveActiveContest>();

  /// Of the innings that was played last, for the post.
  std::vector<CashLeagueInningData> inningData;
  std::string inningDataString;
  std::vector<std::shared_ptr<Over>> InningOvers;

  engine::ui::Sprite userPic;
  UserRewardList userReward;
  /// Others were fetched, or the player has seen them.
  engine::Event<> prizesChanged;
  /// Of the prizes that were shown in this run.
  std::vector<std::string> viewedLeaderboardID;
  ZCLScreenNames currentScreen = ZCLScreenNames::NONE;
  bool isCampaignApiInProgress = false;
  CampaignInfoText CampaignInfo;
  /// Of the board that was shown last.
  std::string currentLeaderboardID;

  /// The contest profile; empty where nobody is logged in.
  LoginZCLProfileData& profile();
  ContestUser user();
  /// None for the campaigns that add up.
  static engine::ui::Sprite CampaignSprites(int campaignID);

  // The last contests whose prize the server, and this device, have shown to the player; -1 for none.
  int LastContestViewedID();
  void setLastContestViewedID(int contestID);
  int ViewedContestID();
  void setViewedContestID(int contestID);
  bool hasUnseenPrize();

  // Campaigns.
  /// Fetches them, and opens the dashboard if asked to. They last for some days.
  void ZCLCampaignApiCall(bool goToDashboard);
  /// Judges all contests anew by the clock, and asks for more where none is to come, or where results may be out.
  void RefreshCampaignLists();
  void SetUpCampaigns(const CashLeagueCampaignData& allCampaignData);
  void ClearLists();
  static Contest GetContest(const CampaignContest& data);
  void AddToList(const Contest& contest, std::string_view status);
  void SortLists();
  /// These are over for good: they leave the lists, and the reply from which the lists are made.
  void UpdateCampaigns(const std::vector<int>& endedContestId);
  static bool isCampaignActive(std::int64_t validFrom, std::int64_t validTo);
  static bool isUpComingCampaign(const std::string& validFrom, const std::string& validTo);

  // Prizes that he has not seen.
  void ContestRewardNotifiedApiCall();
  /// Under the loading overlay, and not without a connection.
  void getRewardNotificationApi();
  /// Tells of them where a contest screen lies open and no dialog does.
  void EnableUserRewardScreen(bool showPopUP);
  /// He has seen them: the server may forget.
  void UpdateRewardNotificationApi();
  void UpdateUserRewardNotificationApiCall();

  /// Another player comes: nothing of this one is left.
  void forgetPlayer();

  /// Hides the shared loading overlay, and tells.
  static void showAlertPopup(std::string_view heading, std::string_view message);

 private:
  void wake() override;
  std::string ofUser(std::string_view key);
  std::vector<Contests*> allLists();

  std::int64_t campaignsAskedAt_ = 0;
};

inline CashLeagueContestHandler& contests() { return *CashLeagueContestHandler::instance; }
/// The one that was chosen.
inline LiveActiveContest& contest() { return *contests().currentSelectedContest; }
