#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "economy/settlement.hpp"
#include "engine/event.hpp"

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

  // Of the card mode.
  int stars = 0, teamSkillPoints = 0;

  int maxReachedLevel = 0;
  /// By level, from the first.
  std::vector<int> trophies;
  /// Levels whose chest is in his purse.
  std::vector<int> chests;

  /// What the server of each other mode keeps of him, by the mode's name: whoever answers for a mode has a record of
  /// its own, and changes it in one write with the purse.
  std::map<std::string, engine::json::Value> modes;

  FIELDS(userId, googleId, name, accessToken, devices, lastSyncId, holdings, paid, stars, teamSkillPoints,
         maxReachedLevel, trophies, chests, modes)

  /// A new one where there is none yet: `auto cards = account.recordOf<CardAccount>("cards")`.
  template <class Record>
  Record recordOf(const std::string& mode) const {
    Record record{};
    if (const auto found = modes.find(mode); found != modes.end()) engine::json::readValue(found->second, record);
    return record;
  }
  template <class Record>
  void keep(const std::string& mode, const Record& record) {
    modes[mode] = engine::json::parse(engine::json::write(record)).value_or(engine::json::Value());
  }

  /// As replies carry it.
  UserProfile profile() const;
};

/// The id of a player whom the game services know by that one.
std::string accountIdOf(std::string_view googleId);

/// The accounts of a game that serves itself: one file in the data folder, read for each request, since these are rare,
/// and written whole before the answer goes out.
class AccountStore {
 public:
  /// The account was lost with its file. His purse is there again; who keeps more of him on this device adds that.
  static inline engine::Event<Account&> madeAgain;

  AccountStore();

  /// A new one where the player is unknown.
  Account& of(const std::string& userId);
  /// Null where he is unknown.
  Account* find(std::string_view userId);
  /// Who has logged in with this token last; null where nobody has.
  Account* withToken(std::string_view accessToken);
  /// Carries out the records that are in nobody's purse yet. `anew` empties the account first and takes all of them.
  void settle(Account& account, const std::vector<engine::json::Value>& records, bool anew);
  bool save() const;

 private:
  bool isPaid(const std::string& txnId) const;

  std::vector<Account> accounts;
};
