#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "contests/contest_records.hpp"
#include "contests/wallet/wallet_records.hpp"
#include "core/requests/web_request.hpp"
#include "engine/http.hpp"
#include "engine/single.hpp"

/// The outcome of a request. With `isError` false it carries the server's code of a good answer.
struct ZCLError {
  bool isError = false;
  std::string errorMsg;
  std::int64_t errorCode = 0;
  /// Heading for a dialog. Errors that the server reports have none.
  std::string messageHeading{};
};
/// The server's code and message after a login.
struct SuccesCodeResponse {
  int code = 0;
  std::string heading, message;
};

/// The player for whom the contest server is asked. `CashLeagueContestHandler::user` gives all three values after a
/// login.
struct ContestUser {
  std::string googleplayProfileID, userId, accessToken;
};

/// The only client of the contest server. Each operation returns a routine, which the caller starts and owns:
///
///     run(CashLeagueApiHandler::getInstance().walletCashLeague(user, wallet, error), engine::WhenHidden::goesOn);
///
/// At its end it calls the data callback (with null where there is no answer) and in most cases the error callback, in
/// an order that depends on the outcome. It shows nothing by itself. If its owner is destroyed, neither is called.
/// Requests and answers are never logged.
class CashLeagueApiHandler : public engine::Single<CashLeagueApiHandler> {
 public:
  template <class Record>
  using Data = std::function<void(const std::shared_ptr<Record>&)>;
  using Error = std::function<void(const ZCLError&)>;
  using Login = std::function<void(const std::shared_ptr<CLUserProfile>&, const SuccesCodeResponse&)>;
  using Text = const std::string&;
  using Routine = engine::Routine;

  static CashLeagueApiHandler& getInstance();

  // Requests about contests.
  Routine getLockingStatus(Data<LockingSystemPayload> data, Error error);
  Routine getAccessCode(Text googleplayProfileID, Data<AccessCodePayload> data, Error error);
  Routine loginCashLeague(Text accessCode, const UserDataForLogin& who, Login data, Error error);
  Routine campaignCashLeague(Data<CashLeagueCampaignResult> data, Error error);
  Routine CashLeagueScorePost(const LiveActiveContest& contest, const std::vector<CashLeagueInningData>& inningData,
                              Text limit, const ContestUser& user, Data<::CashLeagueScorePost> data, Error error);
  Routine CashLeagueLeaderboard(Text contestName, int contestID, Text limit, Text contestLeaderboardID,
                                const ContestUser& user, Data<::CashLeagueLeaderboard> data, Error error);
  Routine UserContestRewardPopUp(int lastContestViewedId, const ContestUser& user, Data<UserContestRewardRoot> data,
                                 Error error);
  Routine UpdateUserContestReward(const std::vector<std::string>& leaderBoardId, int lastContestViewedId,
                                  const ContestUser& user, Data<UpdateUserContestRewardRoot> data, Error error);
  Routine tourHistoryCashLeague(int limit, const ContestUser& user, Data<CLContestHistoryData> data, Error error);
  Routine hallOfFameCashLeague(int limit, const ContestUser& user, Data<CashLeagueHallOfFame> data, Error error);

  // Requests about the wallet.
  Routine checkPinCashLeague(Text pin, Text googleplayProfileEmail, const ContestUser& user,
                             Data<CashLeagueCheckPin> data, Error error);
  Routine setPinCashLeague(Text pin, Text googleplayProfileEmail, Text pinrecoveryEmail, const ContestUser& user,
                           Data<CashLeagueSetupPin> data, Error error);
  Routine forgotPinCashLeague(Text googleplayProfileEmail, Text pinrecoveryEmail, const ContestUser& user,
                              Data<CashLeagueForgotPin> data, Error error);
  Routine walletCashLeague(const ContestUser& user, Data<CashLeagueWallet> data, Error error);
  Routine transHistoryCashLeague(int limit, const ContestUser& user, Data<CashLeagueTransactionHistoryRoot> data,
                                 Error error);
  Routine verifyUPICashLeague(Text bhimUpiID, const ContestUser& user, Data<VerifyPaymentRoot> data, Error error);
  Routine verifyUPIStatusCashLeague(Text bhimUpiID, Text lookUpCode, const ContestUser& user,
                                    Data<VerifyUpiStatus> data, Error error);

  /// A payment from the wallet to a UPI id or to a bank account; the texts of the other one stay empty. Amounts in
  /// whole rupees.
  struct Payout {
    std::string bhimupiID, accountNumber, accountIFSC;
    int totalAmount = 0, transactionFee = 0, netWithdrawalAmount = 0;
    std::string customerName;
    // Given by the server when the payout begins.
    std::string transactionType, transactionId;
  };
  /// Starts a payout. Does nothing while another one is under way; the same holds for asking for its status.
  Routine initiatePaymentCashLeague(const Payout& payout, const ContestUser& user, Data<InitiatePaymentRoot> data,
                                    Error error);
  Routine initiatePaymentStatusCashLeague(const Payout& payout, const ContestUser& user,
                                          Data<InitiatePaymentStatus> data, Error error);

  // Requests about invited friends.
  Routine CashLeagueReferralInfo(const ContestUser& user, Data<CashLeagueReferralInfoRoot> data, Error error);
  Routine CashLeagueUpdateReferralReward(Text sendergoogleplayProfileID, Text referralCode, const ContestUser& user,
                                         Data<CashLeagueUpdateReferralRewardRoot> data, Error error);
  Routine CashLeagueGetReferralHistory(Text limit, const ContestUser& user, Data<CashLeagueReferralHistoryRoot> data,
                                       Error error);

  // The last answer to each request, stored here by whoever asked. Until then a record without a `Result`.
  template <class Record>
  using Last = std::shared_ptr<Record>;
  Last<CashLeagueCheckPin> checkPinResponseData = std::make_shared<CashLeagueCheckPin>();
  Last<CashLeagueSetupPin> setPinResponseData = std::make_shared<CashLeagueSetupPin>();
  Last<CashLeagueForgotPin> forgotPinResponseData = std::make_shared<CashLeagueForgotPin>();
  Last<CashLeagueWallet> walletResponseData = std::make_shared<CashLeagueWallet>();
  Last<CashLeagueTransactionHistoryRoot> cashLeagueTransactionHistory =
      std::make_shared<CashLeagueTransactionHistoryRoot>();
  Last<CLContestHistoryData> cashLeagueTournamentHistory = std::make_shared<CLContestHistoryData>();
  Last<CashLeagueHallOfFame> cashLeagueHallOfFame = std::make_shared<CashLeagueHallOfFame>();
  Last<VerifyPaymentRoot> verifyPaymentResponseData = std::make_shared<VerifyPaymentRoot>();
  Last<VerifyUpiStatus> verifyStatusResponseData = std::make_shared<VerifyUpiStatus>();
  Last<InitiatePaymentRoot> initiatePaymentResponseData = std::make_shared<InitiatePaymentRoot>();
  Last<InitiatePaymentStatus> initiatePaymentStatusResponseData = std::make_shared<InitiatePaymentStatus>();
  Last<CashLeagueCampaignResult> cashLeagueCampaign;
  Last<::CashLeagueLeaderboard> cashLeagueLeaderboard = emptyBoard();
  WeeklyMonthlyLeaderBoard weeklyMonthlyLeaderBoard;
  Last<::CashLeagueScorePost> cashLeagueScorePost = std::make_shared<::CashLeagueScorePost>();
  Last<CashLeagueReferralInfoRoot> cashLeagueReferralInfoRootResponse = std::make_shared<CashLeagueReferralInfoRoot>();
  Last<CashLeagueReferralHistoryRoot> cashLeagueReferralHistoryRootResponse =
      std::make_shared<CashLeagueReferralHistoryRoot>();
  Last<CashLeagueUpdateReferralRewardRoot> cashLeagueUpdateReferralRewardRootResponse =
      std::make_shared<CashLeagueUpdateReferralRewardRoot>();
  Last<UserContestRewardRoot> userContestRewardRespone = std::make_shared<UserContestRewardRoot>();
  Last<UpdateUserContestRewardRoot> updateUserContestReward = std::make_shared<UpdateUserContestRewardRoot>();
  /// The last leaderboard that arrived. This client stores it by itself.
  Last<::CashLeagueLeaderboard> data;
  /// Deletes all answers that belong to one player: everything but the campaigns.
  void forgetPlayer();

 private:
  enum class Cover { none, shared, contests };
  /// When the error callback also gets the server's code of a good answer.
  enum class Code { never, beforeData, afterData };
  struct Call {
    std::string address;
    /// Empty for a request that needs no login. Any other begins with the player's id.
    ContestUser user{};
    std::vector<std::pair<const char*, RequestData>> values{};
    /// The request's name in the analytics; empty where its failures are not reported.
    std::string_view source{};
    Code code = Code::never;
    /// An error code that counts as an answer if a payload comes with it.
    int answersWith = 0;
    Cover cover = Cover::shared;
    bool* isUnderWay = nullptr;
  };

  template <class Record>
  Routine ask(Call call, Data<Record> data, Error error);
  static engine::http::Answer send(const Call& call);
  static void hide(Cover cover);

  bool isPayoutUnderWay = false, isPayoutStatusUnderWay = false;
};

inline CashLeagueApiHandler& contestClient() { return CashLeagueApiHandler::getInstance(); }
