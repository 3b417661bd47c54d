#pragma once

#include <string>
#include <vector>

#include "economy/settlement.hpp"

/// What the game's server knows of one player.
struct Account {
  std::string userId;
  std::string googleId;
  std::string name;
  std::string accessToken;
  /// Installations that have logged in.
  std::vector<std::string> devices;
  std::string lastSyncId = UserProfile::DefBatchId;
  Holdings holdings;
  /// Transactions that are in his purse.
  std::vector<std::string> paid;

  int maxReachedLevel = 0;
  /// By level, from the first.
  std::vector<int> trophies;
  /// Levels whose chest is in his purse.
  std::vector<int> chests;

  FIELDS(userId, googleId, name, accessToken, devices, lastSyncId, holdings, paid, maxReachedLevel, trophies, chests)

  /// As replies carry it.
  UserProfile profile() const;
};

/// The accounts of a game that serves itself: one file in the data folder, read for each request, since these are rare,
/// and written whole before the answer goes out.
class AccountStore {
 public:
  AccountStore();

  /// A new one where the player is unknown.
  Account& of(const std::string& userId);
  /// Carries out the records that are in nobody's purse yet. `anew` empties the account first and takes all of them.
  void settle(Account& account, const std::vector<engine::json::Value>& records, bool anew);
  bool save() const;

 private:
  bool isPaid(const std::string& txnId) const;

  std::vector<Account> accounts;
};
