#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/player/wallet.hpp"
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

/// What an item is paid with. RV is a rewarded video, IAP real money.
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

/// Whether the device is online, and how far the player is signed in. LOGGEDIN: to the game's server. GP: to the game
/// services only, so far. LOCAL: not at all.
enum class ProfileStatus { ONLINELOGGEDIN, OFFLINELOGGEDIN, ONLINELOCAL, OFFLINELOCAL, ONLINEGP, OFFLINEGP };

/// The player: identity, coins and tickets, and unlocked items. `IsOrphanUser` is true for the guest who plays while
/// nobody is signed in. Every operation that changes the profile also stores it, under its `userId`.
class UserProfile {
 public:
  static constexpr const char* OrphanId = "Orphan_GP";
  static constexpr const char* DefBatchId = "undefined_123456";

  std::string userId = OrphanId;
  engine::json::Text emailId, name, userType;
  /// The player's id in the game services.
  std::string googleId = OrphanId;
  /// The code of the last sign-in. It is never stored.
  engine::json::Text googleAccessToken;
  int teamSkillPoints = 0;
  int stars = 0;
  /// The most tickets that the purse holds.
  int ticketSlots = 0;
  Wallet wallet;
  engine::json::Text accessToken;
  std::string lastSyncId = DefBatchId;
  /// When the profile was created or last reset, in seconds since 1970 by the device's clock.
  double timestamp;
  std::string checksum;
  std::vector<UserAssets> unlockedItems;
  /// How the player is signed in now. Not stored.
  ProfileStatus status = ProfileStatus::OFFLINELOCAL;

  UserProfile();
  UserProfile(std::string_view playerName, std::string_view type, std::string_view googleplayId, int slots,
              Wallet purse, ProfileStatus state);
  UserProfile(std::string userId, std::string emailId, std::string name, std::string userType, std::string googleId,
              std::string googleAccessToken, int teamSkillPoints, double timestamp, int stars, int ticketSlots,
              Wallet wallet, std::string accessToken, std::string lastSyncId, std::string checksum,
              std::vector<UserAssets> unlockedItems);
  /// Reads a profile. Null where any field has a wrong type: half a profile would overwrite a whole one.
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
  /// The first unlocked item with that id, or null.
  const UserAssets* GetUnlocked(std::string_view id) const;
  bool IsItemUnlocked(ItemType type, std::string_view itemId) const;
  /// True where the item was paid for with coins or tickets. If there are several, the last one counts.
  bool IsItemPurchased(ItemType type, std::string_view itemId) const;

  /// Stores the profile.
  void UpdateProfile() const;
  void SetStatus(ProfileStatus state) { status = state; }
  void SetLastSyncId(std::string_view id);
  void UpdateTeamSkillPoints(int points);
  void UpdateStars(int value);
  void UpdateStars(int value, bool add);
  /// Adds to the wallet or takes from it. Adding stops at the ticket capacity; taking may leave tickets below 0.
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
  /// The path of the file with the profile's transactions.
  static std::string FileTxn(const UserProfile& profile);
  static bool AnyTransactionsPending(const UserProfile& profile);
  static bool HaveDoneAnyTransactions(const UserProfile& profile) {
    return profile.lastSyncId != UserProfile::DefBatchId;
  }
  /// Takes away coins, tickets and items, except items that were paid for with real money. The caller stores the
  /// profile.
  static UserProfile& Reset(UserProfile& profile);
  /// The text from which the profile's checksum is calculated.
  static std::string canonicalText(const UserProfile& profile);
};
