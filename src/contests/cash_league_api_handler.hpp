#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "contests/contest_records.hpp"
#include "contests/wallet/wallet_records.hpp"
#include "core/web_request.hpp"
#include "engine/http.hpp"
#include "engine/single.hpp"

/// How a request has ended. `isError` is false where it only carries the server's code beside a good answer.
struct ZCLError {
  bool isError = false;
  std::string errorMsg;
  std::int64_t errorCode = 0;
  /// Of the dialog; the server gives none.
  std::string messageHeading{};
};
/// The server's code of a login.
struct SuccesCodeResponse {
  int code = 0;
  std::string heading, message;
};

/// For whom the contest server is asked. The three belong together; `CashLeagueContestHandler` has them after a login.
struct ContestUser {
  std::string googleplayProfileID, userId, accessToken;
};

/// The one client of the contest server, for the whole run. An operation is a routine that whoever calls starts and
/// owns:
///
///     run(CashLeagueApiHandler::getInstance().walletCashLeague(user, wallet, error), engine::WhenHidden::goesOn);
///
/// It ends in both callbacks, in an order that depends on how it ended, and shows nothing by itself. The data callback
/// gets nothing where there is no answer; an owner who goes hears nothing more. Requests and answers are never logged.
class CashLeagueApiHandler : public engine::Single<CashLeagueApiHandler> {
 public:
  template <class Record>
  using Data = std::function<void(const std::shared_ptr<Record>&)>;
  using Error = std::function<void(const ZCLError&)>;
  using Login = std::function<void(const std::shared_ptr<CLUserProfile>&, const SuccesCodeResponse&)>;
  using Text = const std::string&;
  using Routine = engine::Routine;

  static CashLeagueApiHandler& getInstance();

  // Of contests.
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

  // Of the wallet.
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

  /// To a UPI id or to a bank account; the texts of the other stay empty. Amounts in whole rupees.
  struct Payout {
    std::string bhimupiID, accountNumber, accountIFSC;
    int totalAmount = 0, transactionFee = 0, netWithdrawalAmount = 0;
    std::string customerName;
    // Known once it has begun.
    std::string transactionType, transactionId;
  };
  /// Does nothing while another payout is under way; the same holds for its status.
  Routine initiatePaymentCashLeague(const Payout& payout, const ContestUser& user, Data<InitiatePaymentRoot> data,
                                    Error error);
  Routine initiatePaymentStatusCashLeague(const Payout& payout, const ContestUser& user,
                                          Data<InitiatePaymentStatus> data, Error error);

  // Of referrals.
  Routine CashLeagueReferralInfo(const ContestUser& user, Data<CashLeagueReferralInfoRoot> data, Error error);
  Routine CashLeagueUpdateReferralReward(Text sendergoogleplayProfileID, Text referralCode, const ContestUser& user,
                                         Data<CashLeagueUpdateReferralRewardRoot> data, Error error);
  Routine CashLeagueGetReferralHistory(Text limit, const ContestUser& user, Data<CashLeagueReferralHistoryRoot> data,
                                       Error error);

  // The last answers, put here by whoever asked for them. Records without a `Result` until then.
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
  /// The last board that arrived, kept by this client itself.
  Last<::CashLeagueLeaderboard> data;
  /// Forgets what belongs to one player: everything but the campaigns.
  void forgetPlayer();

 private:
  enum class Cover { none, shared, contests };
  /// When the error callback hears the server's code of a good answer.
  enum class Code { never, beforeData, afterData };
  struct Call {
    std::string address;
    RequestData what = RequestData::object();
    /// Empty where nobody asks for himself.
    ContestUser user{};
    /// What the analytics call it; empty for none.
    std::string_view source{};
    Code code = Code::never;
    /// Refused with this code it is an answer all the same.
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
