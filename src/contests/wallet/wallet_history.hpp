#pragma once

#include <cstdint>
#include <string>

#include "contests/wallet/wallet_manager.hpp"

/// A transaction of the wallet, for the history and the details. It is made from any of the three kinds that the server
/// lists.
struct TransactionRecord {
  /// In ticks, by the device's clock.
  std::int64_t at = 0;
  std::string action;
  bool isCredit = false;
  WalletManager::TransactionDetails details;
  // Only for a prize.
  std::string contestName, prizePool, rank;
  int campaignId = 0;

  explicit TransactionRecord(const PaymentTransactions& payout);
  explicit TransactionRecord(const ContestsWinnings& prize);
  explicit TransactionRecord(const ReferralWinnings& bonus);
};

/// A row of the history. A press opens the transaction's details.
class CashLeagueTransactionHistoryDetail : public engine::Component {
 public:
  void Set(const TransactionRecord& shown);
  void ShowTransactionDetails() { WalletManager::instance->GetTransaction(*record); }

 private:
  std::optional<TransactionRecord> record;
  Text& txtTransactionDate = widget<Text>("transactionDate");
  Text& transactionType = widget<Text>("transactionType");
  Text& transactionAmount = widget<Text>("transactionAmount");
  Image& transactionStatus = widget<Image>("transactionStatus");
};
