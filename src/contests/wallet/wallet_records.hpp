#pragma once

#include <optional>
#include <string>
#include <vector>

#include "contests/contest_records.hpp"

// The contest server's answers about the wallet. Amounts are whole rupees.

/// The answer to a PIN check. It is the only one without a payload.
struct CashLeagueCheckPin {
  struct Answer {
    bool success = false;
    std::string errorMsg;
    int errorCode = 0;
    /// True if the PIN is right.
    bool pinValidationStatus = false;
    FIELDS(success, errorMsg, errorCode, pinValidationStatus)
  };
  std::optional<Answer> Result;
  FIELDS(Result)
};

struct CashLeagueSetupPinData {
  std::string googleplayProfileID, pinrecoveryEmail;
  FIELDS(googleplayProfileID, pinrecoveryEmail)
};
using CashLeagueSetupPin = ContestReply<CashLeagueSetupPinData>;

struct CashLeagueForgotPinData {
  std::string responseMessage, pinrecoveryEmail, googleplayProfileID, googleplayProfileName;
  FIELDS(responseMessage, pinrecoveryEmail, googleplayProfileID, googleplayProfileName)
};
using CashLeagueForgotPin = ContestReply<CashLeagueForgotPinData>;

struct CashLeagueWalletData {
  std::string googleplayProfileID, googleplayProfileName, googleplayProfileEmail, pinrecoveryEmail;
  bool walletPinStatus = false;
  int walletCurrentBalance = 0, walletAllTimeBalance = 0, totalReferralWinningCash = 0;
  /// Fees by amount: "100 - 1000 : 5" means 5 rupees for 100 to 1000.
  std::vector<std::string> transactionCharge;
  int minWithdrawalAmount = 0;
  FIELDS(googleplayProfileID, googleplayProfileName, googleplayProfileEmail, pinrecoveryEmail, walletPinStatus,
         walletCurrentBalance, walletAllTimeBalance, totalReferralWinningCash, transactionCharge, minWithdrawalAmount)
};
using CashLeagueWallet = ContestReply<CashLeagueWalletData>;

// Checking a payee. Status 1 is verified, 0 pending, 2 failed.

struct VerifyPaymentRootData {
  std::string lookUpCode;
  int status = 0;
  std::string googleplayProfileID, googleplayProfileName, googleplayProfileEmail;
  std::string customerName, bhimUpiID, bankErrorMsg, bankErrorCode;
  FIELDS(lookUpCode, status, googleplayProfileID, googleplayProfileName, googleplayProfileEmail, customerName,
         bhimUpiID, bankErrorMsg, bankErrorCode)
};
using VerifyPaymentRoot = ContestReply<VerifyPaymentRootData>;

struct VerifyStatusData {
  int status = 0;
  std::string customerName, bhimUpiID;
  FIELDS(status, customerName, bhimUpiID)
};
using VerifyUpiStatus = ContestReply<VerifyStatusData>;

// Sending a payout, and its status.

struct InitiatePaymentRootData {
  std::string userID, transactionId, transactionType, bhimupiID, accountNumber, accountIFSC;
  /// 0 for a payout that has begun, 2 for one that failed.
  int status = 0;
  std::string transactionDataTime, bankErrorCode, bankErrorMsg;
  FIELDS(userID, transactionId, transactionType, bhimupiID, accountNumber, accountIFSC, status, transactionDataTime,
         bankErrorCode, bankErrorMsg)
};
using InitiatePaymentRoot = ContestReply<InitiatePaymentRootData>;

struct InitiatePaymentStatusData {
  /// "1" paid, "0" pending, "2" or "3" failed.
  std::string status;
  std::string googleplayProfileID, transactionID, referenceID, transactionType;
  std::string transactionAmount, transactionFee, cGST, sGST, netAmountDeducted;
  std::string bankErrorMsg, bankErrorCode, bhimupiID, accountNumber, accountIFSC, customerName;
  // The new balances; none where the reply leaves them out.
  std::optional<int> walletCurrentBalance, walletAllTimeBalance, totalReferralWinningCash;
  std::string transactionDataTime;
  FIELDS(status, googleplayProfileID, transactionID, referenceID, transactionType, transactionAmount, transactionFee,
         cGST, sGST, netAmountDeducted, bankErrorMsg, bankErrorCode, bhimupiID, accountNumber, accountIFSC,
         customerName, walletCurrentBalance, walletAllTimeBalance, totalReferralWinningCash, transactionDataTime)
};
using InitiatePaymentStatus = ContestReply<InitiatePaymentStatusData>;

// Histories. Status "0" is pending, "1" done, everything else failed.

struct PaymentTransactions {
  std::string transactionID, referenceId, transactionAction, transactionAmount, status, transactionType, paymentMode;
  std::string date, bhimupiID, registerName, accountNumber, ifsc;
  FIELDS(transactionID, referenceId, transactionAction, transactionAmount, status, transactionType, paymentMode, date,
         bhimupiID, registerName, accountNumber, ifsc)
};
struct ContestsWinnings {
  std::string prizePool, rank, status, transactionID, transactionAction, transactionAmount, paymentMode, date;
  std::string transactionType, contestName;
  int campaignId = 0;
  FIELDS(prizePool, rank, status, transactionID, transactionAction, transactionAmount, paymentMode, date,
         transactionType, contestName, campaignId)
};
struct ReferralWinnings {
  std::string status, transactionID, transactionAction, transactionAmount, paymentMode, date, transactionType;
  FIELDS(status, transactionID, transactionAction, transactionAmount, paymentMode, date, transactionType)
};
struct TransactionHistory {
  std::vector<PaymentTransactions> paymentTransactions;
  std::vector<ContestsWinnings> contestsWinnings;
  std::vector<ReferralWinnings> referralWinnings;
  FIELDS(paymentTransactions, contestsWinnings, referralWinnings)
};
struct TransactionHistoryData {
  TransactionHistory transactionHistory;
  int walletCurrentBalance = 0, walletAllTimeBalance = 0, totalReferralWinningCash = 0;
  FIELDS(transactionHistory, walletCurrentBalance, walletAllTimeBalance, totalReferralWinningCash)
};
using CashLeagueTransactionHistoryRoot = ContestReply<TransactionHistoryData>;

/// A contest that the player has played.
struct ContestHistory {
  int campaignID = 0, contestID = 0;
  std::string contestName, leaderboardID, startDateTime, endDateTime;
  int totalWinnings = 0;
  std::vector<std::string> winningsPerRank;
  std::string yourTeam, oppoTeam;
  int userWinnings = 0, rank = 0;
  FIELDS(campaignID, contestID, contestName, leaderboardID, startDateTime, endDateTime, totalWinnings, winningsPerRank,
         yourTeam, oppoTeam, userWinnings, rank)
};
struct ContestHistoryData {
  std::vector<ContestHistory> contestHistory;
  /// Ended contests, which are to be removed from the campaign lists.
  std::vector<int> endedContestId;
  FIELDS(contestHistory, endedContestId)
};
using CLContestHistoryData = ContestReply<ContestHistoryData>;

// Invited friends.

struct CashLeagueReferralInfoData {
  std::string referralCode, referralRewardTypeID, referralRewardType, referralRewardAmount;
  FIELDS(referralCode, referralRewardTypeID, referralRewardType, referralRewardAmount)
};
using CashLeagueReferralInfoRoot = ContestReply<CashLeagueReferralInfoData>;

struct CashLeagueUpdateReferral {
  std::string referralMsg;
  FIELDS(referralMsg)
};
using CashLeagueUpdateReferralRewardRoot = ContestReply<CashLeagueUpdateReferral>;

struct CashLeagueReferralHistoryData {
  std::string referredUserID, createTime, referralRewardType;
  int referralRewardAmount = 0;
  FIELDS(referredUserID, createTime, referralRewardType, referralRewardAmount)
};
struct CashLeagueReferralHistoryPayload {
  int totalCash = 0, totalTickets = 0, totalReferrals = 0;
  std::vector<CashLeagueReferralHistoryData> ReferralHistory;
  FIELDS(totalCash, totalTickets, totalReferrals, ReferralHistory)
};
using CashLeagueReferralHistoryRoot = ContestReply<CashLeagueReferralHistoryPayload>;
