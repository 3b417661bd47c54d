#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/wallet.hpp"
#include "engine/json.hpp"

enum class ItemType {
  coinPacks,
  ticketPacks,
  stadiumData,
  bagPacks,
  ticketSlots,
  tournaments,
  bonus,
  energy,
  bagDrops
};
std::string_view nameOf(ItemType type);

/// What pays for an item; RV is a rewarded video, IAP real money.
enum class Currency { RV, Coins, Tickets, IAP, Bags, Unlockable };
std::string_view nameOf(Currency currency);

/// An item that the player has unlocked.
struct UserAssets {
  ItemType type = ItemType::coinPacks;
  std::string id;
  int usageLeft = 0;
  Currency unlockMedium = Currency::RV;
  FIELDS(type, id, usageLeft, unlockMedium)
};

/// GP: signed in to the game services, and on the way to the game's server.
enum class ProfileStatus { ONLINELOGGEDIN, OFFLINELOGGEDIN, ONLINELOCAL, OFFLINELOCAL, ONLINEGP, OFFLINEGP };

/// Who plays: identity, purse and unlocked items. The guest where nobody is signed in. Whatever changes it also stores
/// it, under its `userId`.
class UserProfile {
 public:
  static constexpr const char* OrphanId = "Orphan_GP";
  static constexpr const char* DefBatchId = "undefined_123456";

  std::string userId = OrphanId;
  engine::json::Text emailId, name, userType;
  /// The player's id in the game services.
  std::string googleId = OrphanId;
  /// Of the last sign-in; kept in memory only.
  engine::json::Text googleAccessToken;
  int teamSkillPoints = 0;
  int stars = 0;
  /// The most tickets that the purse holds.
  int ticketSlots = 0;
  Wallet wallet;
  engine::json::Text accessToken;
  std::string lastSyncId = DefBatchId;
  /// Seconds since 1970 on the local clock, when it was made or last reset.
  double timestamp;
  std::string checksum;
  std::vector<UserAssets> unlockedItems;
  /// Of this run; not stored.
  ProfileStatus status = ProfileStatus::OFFLINELOCAL;

  UserProfile();
  UserProfile(std::string_view playerName, std::string_view type, std::string_view googleplayId, int slots,
              Wallet purse, ProfileStatus state);
  UserProfile(std::string userId, std::string emailId, std::string name, std::string userType, std::string googleId,
              std::string googleAccessToken, int teamSkillPoints, double timestamp, int stars, int ticketSlots,
              Wallet wallet, std::string accessToken, std::string lastSyncId, std::string checksum,
              std::vector<UserAssets> unlockedItems);
  /// None where any of its fields is of another kind: half a profile would overwrite a whole one.
  static std::shared_ptr<UserProfile> from(const engine::json::Value& fields);
  /// A new guest.
  static std::shared_ptr<UserProfile> GetOrphan();

  bool IsOrphanUser() const { return googleId == OrphanId; }
  int Tickets() const { return wallet.tickets; }
  int Coins() const { return wallet.coins; }
  int Slots() const { return ticketSlots; }
  int GetTeamSkillPoints() const { return teamSkillPoints; }
  ProfileStatus GetStatus() const { return status; }
  const std::string& LastSyncId() const { return lastSyncId; }
  std::string getTickets() const { return std::to_string(wallet.tickets); }
  std::vector<UserAssets> GetUnlocked(ItemType type) const;
  /// The first with that id; null where there is none.
  const UserAssets* GetUnlocked(std::string_view id) const;
  bool IsItemUnlocked(ItemType type, std::string_view itemId) const;
  /// Paid for with coins or tickets; the last such item decides.
  bool IsItemPurchased(ItemType type, std::string_view itemId) const;

  /// Stores it.
  void UpdateProfile() const;
  void SetStatus(ProfileStatus state) { status = state; }
  void SetLastSyncId(std::string_view id);
  void UpdateTeamSkillPoints(int points);
  void UpdateStars(int value);
  void UpdateStars(int value, bool add);
  /// Adding never exceeds the ticket capacity; taking may leave tickets below 0.
  Wallet& UpdateWallet(Wallet amount, bool add);
  Wallet& UpdateWallet(Wallet debit, Wallet credit);
  Wallet& SetWallet(Wallet purse);
  void UpdateSlots(int value);
  void UnlockAsset(UserAssets item);

  FIELDS(userId, emailId, name, userType, googleId, googleAccessToken, teamSkillPoints, stars, ticketSlots, wallet,
         accessToken, lastSyncId, timestamp, checksum, unlockedItems)
  COMPUTED(Tickets(), Coins(), Slots(), GetTeamSkillPoints(), GetStatus(), IsOrphanUser())
};

struct UserProfieExtension {
  static bool IsOrphanUser(const UserProfile& profile) { return profile.IsOrphanUser(); }
  /// Path of the profile's transactions.
  static std::string FileTxn(const UserProfile& profile);
  static bool AnyTransactionsPending(const UserProfile& profile);
  static bool HaveDoneAnyTransactions(const UserProfile& profile) {
    return profile.lastSyncId != UserProfile::DefBatchId;
  }
  /// Empties purse and items, except those paid with real money. The caller stores it.
  static UserProfile& Reset(UserProfile& profile);
  /// What the checksum is made of.
  static std::string canonicalText(const UserProfile& profile);
};
