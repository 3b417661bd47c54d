#include "core/player/user_profile.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

#include "core/game_facts.hpp"
#include "core/game_utility.hpp"
#include "core/my_crypto.hpp"
#include "engine/dates.hpp"
#include "engine/files.hpp"
#include "engine/json_shape.hpp"
#include "engine/look_up.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"

namespace {

double localSeconds() { return std::floor(engine::dates::toUnix(engine::time::localTicks())); }

}  // namespace

std::string_view nameOf(ItemType type) {
  constexpr std::array<std::string_view, 9> kNames = {"coinPacks", "ticketPacks", "stadiumData",
                                                      "bagPacks",  "ticketSlots", "tournaments",
                                                      "bonus",     "energy",      "bagDrops"};
  const auto index = static_cast<std::size_t>(type);
  return index < kNames.size() ? kNames[index] : "";
}

std::string_view nameOf(Currency currency) {
  constexpr std::array<std::string_view, 6> kNames = {"RV", "Coins", "Tickets", "IAP", "Bags", "Unlockable"};
  const auto index = static_cast<std::size_t>(currency);
  return index < kNames.size() ? kNames[index] : "";
}

UserProfile::UserProfile() : timestamp(localSeconds()) {}

UserProfile::UserProfile(std::string_view playerName, std::string_view type, std::string_view googleplayId, int slots,
                         Wallet purse, ProfileStatus state)
    : UserProfile() {
  name = std::string(playerName);
  userType = std::string(type);
  googleId = googleplayId;
  ticketSlots = slots;
  wallet = purse;
  status = state;
}

UserProfile::UserProfile(std::string userId, std::string emailId, std::string name, std::string userType,
                         std::string googleId, std::string googleAccessToken, int teamSkillPoints, double timestamp,
                         int stars, int ticketSlots, Wallet wallet, std::string accessToken, std::string lastSyncId,
                         std::string checksum, std::vector<UserAssets> unlockedItems)
    : userId(std::move(userId)),
      emailId(std::move(emailId)),
      name(std::move(name)),
      userType(std::move(userType)),
      googleId(std::move(googleId)),
      googleAccessToken(std::move(googleAccessToken)),
      teamSkillPoints(teamSkillPoints),
      stars(stars),
      ticketSlots(ticketSlots),
      wallet(wallet),
      accessToken(std::move(accessToken)),
      lastSyncId(std::move(lastSyncId)),
      timestamp(timestamp),
      checksum(std::move(checksum)),
      unlockedItems(std::move(unlockedItems)) {}

std::shared_ptr<UserProfile> UserProfile::from(const engine::json::Value& fields) {
  if (!engine::json::fits<UserProfile>(fields)) return nullptr;
  auto profile = std::make_shared<UserProfile>();
  engine::json::readValue(fields, *profile);
  profile->name = engine::text::withoutTags(profile->name);
  return profile;
}

std::shared_ptr<UserProfile> UserProfile::GetOrphan() {
  const auto state = GameUtility::IsInternetAvailable() ? ProfileStatus::ONLINELOCAL : ProfileStatus::OFFLINELOCAL;
  return std::make_shared<UserProfile>("GUEST", "Orphan", OrphanId, GameFacts::baseTicketSlots(), Wallet(), state);
}

std::vector<UserAssets> UserProfile::GetUnlocked(ItemType type) const {
  std::vector<UserAssets> found;
  std::ranges::copy_if(unlockedItems, std::back_inserter(found), [type](auto& item) { return item.type == type; });
  return found;
}

const UserAssets* UserProfile::GetUnlocked(std::string_view id) const {
  return engine::lookUp(unlockedItems, id, &UserAssets::id);
}

bool UserProfile::IsItemUnlocked(ItemType type, std::string_view itemId) const {
  return std::ranges::any_of(unlockedItems, [&](auto& item) { return item.type == type && item.id == itemId; });
}

bool UserProfile::IsItemPurchased(ItemType type, std::string_view itemId) const {
  bool purchased = false;
  for (const UserAssets& item : unlockedItems)
    if (item.type == type && item.id == itemId)
      purchased = item.unlockMedium == Currency::Coins || item.unlockMedium == Currency::Tickets;
  return purchased;
}

void UserProfile::UpdateProfile() const {
  // The code of the last sign-in is good for one login only, and must not lie on the disk.
  UserProfile stored = *this;
  stored.googleAccessToken.clear();
  engine::preferences::set(userId, engine::json::write(stored));
}

void UserProfile::SetLastSyncId(std::string_view id) {
  lastSyncId = id;
  UpdateProfile();
}

void UserProfile::UpdateTeamSkillPoints(int points) {
  teamSkillPoints = points;
  UpdateProfile();
}

void UserProfile::UpdateStars(int value) {
  stars = std::max(0, value);
  UpdateProfile();
}
void UserProfile::UpdateStars(int value, bool add) {
  UpdateStars(saturated(std::int64_t{stars} + (add ? std::int64_t{value} : -std::int64_t{value})));
}

Wallet& UserProfile::UpdateWallet(Wallet amount, bool add) {
  if (add) return UpdateWallet(Wallet(), amount);
  wallet = wallet.without(amount);
  UpdateProfile();
  return wallet;
}

Wallet& UserProfile::UpdateWallet(Wallet debit, Wallet credit) {
  wallet = wallet.exchanged(debit, credit, ticketSlots);
  UpdateProfile();
  return wallet;
}

Wallet& UserProfile::SetWallet(Wallet purse) {
  wallet = purse;
  UpdateProfile();
  return wallet;
}

void UserProfile::UpdateSlots(int value) {
  ticketSlots = value;
  UpdateProfile();
}

void UserProfile::UnlockAsset(UserAssets item) {
  unlockedItems.push_back(std::move(item));
  UpdateProfile();
}

std::string UserProfieExtension::FileTxn(const UserProfile& profile) {
  return GameUtility::PathStub() + "/Txn_" + engine::files::safeName(profile.userId) + ".kova";
}

bool UserProfieExtension::AnyTransactionsPending(const UserProfile& profile) {
  return GameFacts::hasUnsentTransactions(FileTxn(profile));
}

UserProfile& UserProfieExtension::Reset(UserProfile& profile) {
  profile.ticketSlots = GameFacts::baseTicketSlots();
  profile.wallet = {};
  profile.timestamp = localSeconds();
  std::erase_if(profile.unlockedItems, [](auto& item) { return item.unlockMedium != Currency::IAP; });
  profile.checksum = Kova::Core::Common::MyCrypto::Encrypt(canonicalText(profile));
  return profile;
}

std::string UserProfieExtension::canonicalText(const UserProfile& profile) {
  std::string text = profile.userId + profile.googleId + std::to_string(profile.ticketSlots) +
                     std::to_string(profile.wallet.tickets) + std::to_string(profile.wallet.coins) +
                     engine::text::general(profile.timestamp, 15);
  for (const UserAssets& item : profile.unlockedItems) {
    text += item.id;
    text += nameOf(item.type);
    text += std::to_string(item.usageLeft);
  }
  return text;
}
