#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/user_profile.hpp"
#include "economy/daily_bonus_reward.hpp"
#include "economy/economy_data.hpp"
#include "economy/store_item.hpp"
#include "economy/transactions.hpp"
#include "engine/event.hpp"
#include "engine/global.hpp"
#include "engine/ui/widget.hpp"

struct GameMode;
enum class GameModes : int;
namespace prices {
enum class LeagueResult;
}

/// Realtime modes with an entry fee.
enum class MpModes { oneVsoneMode };
std::string_view nameOf(MpModes mode);

/// Keeps the rules of money: what matches and trophies pay, what things cost, and whether the player can afford them.
/// Each movement is one change of his purse and one record for the game's server.
class EconomyManager {
 public:
  using Action = std::function<void()>;

  static inline engine::Global<EconomyManager> instance;

  // The configuration in force, empty until `EconomyConfig` hands one over.
  void SetEconomyData(EconomyData data);
  const EconomyData& economyData() const { return economy; }
  const auto& StoreItems() const { return economy.storeItems; }
  const auto& StadiumData() const { return economy.stadiumData; }
  const MultiplayerData& multiplayerData() const { return economy.multiplayerData; }
  const auto& GetBagDropConfig() const { return economy.bagDropsItems; }
  int GetEnergyUsagePrice() const { return economy.energyTopupPrice; }
  int BaseTicketSlot() const { return economy.baseTicketSlot; }
  int MaxTicketSlot() const { return economy.maxTicketSlot; }
  const std::vector<DailyBonusReward>& DailyRewardItems() const { return dailyRewardList; }
  static engine::ui::Sprite GetCurrencyIcon(Currency currency);

  // The purse of the current profile.
  Wallet wallet() const;
  /// A debit may leave tickets below 0; a credit loses those beyond the capacity. Makes no record.
  void UpdateWallet(Wallet amount, bool add, bool isKovaCareer = false);
  void UpdateWallet(Wallet debit, Wallet credit);
  void SetWallet(Wallet balance);
  void UnlockItem(const UserAssets& item);

  // How many tickets it holds.
  int UserTicketSlots() const;
  bool IsSlotMaxedOut() const;
  /// Below 0 where the purse is overfull.
  int SlotsLeft() const { return UserTicketSlots() - wallet().tickets; }
  /// Whether so many more tickets fit; tells the player where they do not.
  bool SlotCheck(int value) const;
  /// Asks the player first where so many tickets would not fit. Exactly one of the actions runs.
  void SlotCheck(int value, const Action& actionOnUpgrade, const Action& actionWithoutUpgrade,
                 const Action& actionNoUpgrade, std::string_view msgTitle = {}, std::string_view msgBody = {},
                 std::string_view upgradeText = "UPGRADE") const;

  // Buying.
  std::vector<StoreItemData> GetStoreItem(ItemType type) const { return GetStoreItem(nameOf(type)); }
  std::vector<StoreItemData> GetStoreItem(std::string_view type) const;
  std::vector<UnlockItemData> GetUnlockItems(ItemType type) const { return GetUnlockItems(nameOf(type)); }
  std::vector<UnlockItemData> GetUnlockItems(std::string_view type) const;
  bool CanGet(const PurchaseData& purchase) const;
  /// False, and nothing changed, where the player cannot afford it.
  bool ProcessPurchase(const PurchaseData& purchase);
  /// Also tells what a ticket pack has credited.
  bool ProcessPurchase(const PurchaseData& purchase, Wallet& credited);

  // What the card mode and the realtime matches cost. Their events tell the balance, and whether it was paid.
  int GetBagUnlockPrice(std::string_view bagid, int elapsedMinutes) const;
  void UnlockBagDrop(std::string_view bagid, int elapsedMinutes);
  void BuyEnergy();
  int GetEntryFee(int overCount, MpModes mode) const;
  std::string GetSelectedOverKeyString(int selectedOvers, MpModes mode) const;
  void PayEntryFee(int selectedOvers, MpModes mode);
  /// Empty for a name that is no league's.
  static std::string GetLeagueId(std::string_view leagueName);
  int GetMatchWinCoinsFromLeagueId(std::string_view leagueId) const;

  // Rewards. The events of a match's reward are raised inside these calls.
  /// For the match that has just been decided.
  void GratifyReward();
  /// For a match with cards.
  void GratifyReward(std::string_view currentlegueName, bool isLeaguePromoted, bool isWon, bool isTie);
  /// The same, whatever is played by now.
  void payLeagueMatch(std::string_view leagueName, prices::LeagueResult result, bool isPromoted);
  /// For a realtime match.
  void GratifyReward(int selectedOvers, bool isWon, bool isTie, MpModes mode);
  /// The match's coins once more, after a rewarded video.
  void GratifyRewardOnRV();
  void GratifyDailyBonus(std::string_view rewardDay);
  /// Pays what the current profile has earned before the game was closed, while nobody had answered yet what becomes of
  /// tickets that do not fit. Where they still do not, the menu asks once more.
  void settleOwed();
  /// The same without a question: what does not fit is lost.
  void payOwed();

  // What could be earned.
  Wallet GetMatchReward(const GameMode& gameMode) const;
  Wallet GetTournamentReward(std::string_view tournamentName) const;
  /// Tickets of all tournaments, for the menu.
  std::string GetAllTournamentRewards() const;
  /// For winning a series; `seriesID` is the name of its mode's record.
  Wallet CustomTourReward(std::string_view seriesID, int totalMatches, int matchesLost) const;
  /// For winning all series of a tour without losing a match.
  Wallet CustomTourReward(int t20, int odi, int test) const;
  /// Tickets of the longest tour, for the menu.
  std::string GetAllCustomTourReward() const;
  static int CalculateTicketValue(int leagueID);
  static int CalculateCoinValue(int stars);

  /// Empty without a match.
  static std::string_view CurrentGameMode();
  static std::string CurrentPlayingTournamentName();
  static bool IsTicketAReward();

  /// The balance, after a change outside the card mode.
  engine::Event<Wallet> OnWalletUpdate;
  /// The amount, after one inside it.
  engine::Event<Wallet> OnWalletUpdateZC;
  engine::Event<Wallet> OnMatchReward;
  engine::Event<Wallet> OnMatchRewardRV;
  engine::Event<Wallet> OnTournamentReward;
  engine::Event<Wallet, bool> OnBagDropUnlock;
  engine::Event<Wallet, bool> OnEnergyPurchase;
  engine::Event<Wallet, bool> OnEntryFeeDeduction;

 private:
  using Records = std::vector<engine::json::Value>;

  /// A record as it is kept and sent.
  template <class Transaction>
  static engine::json::Value written(const Transaction& transaction) {
    return *engine::json::parse(engine::json::write(transaction));
  }
  /// Carries the records out on the current profile and hands them to its log. False where there is no profile.
  bool settle(const Records& records);
  /// Pays once the player has said what becomes of tickets that do not fit. Until then the records are owed to him.
  void settleWithRoomFor(int tickets, const Records& records, const Action& pay);
  /// `pay` first carries out what it is given, if anything.
  void askForRoom(int tickets, const std::function<void(const Action& before)>& pay);
  void upgradeTicketSlot();
  int fitting(int tickets) const;
  MatchEconomyControlPoints controlPoints() const;

  EconomyData economy;
  std::vector<DailyBonusReward> dailyRewardList;
};

inline EconomyManager& economy() { return *EconomyManager::instance; }
