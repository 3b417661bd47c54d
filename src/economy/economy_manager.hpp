#pragma once

#include <string>
#include <string_view>

#include "economy/item_config.hpp"
#include "economy/wallet.hpp"
#include "engine/event.hpp"
#include "engine/global.hpp"

struct GameMode;

/// Realtime modes with an entry fee.
enum class MpModes { oneVsoneMode };

/// Prices and rewards. Everything is free and every reward is empty.
class EconomyManager {
 public:
  static inline engine::Global<EconomyManager> instance;

  engine::OrderedMap<std::string, ItemConfig> StadiumData;

  /// The ticket capacity of a new profile.
  int BaseTicketSlot() const { return 200; }
  // In tickets, for the menu; empty where there is none.
  std::string GetAllTournamentRewards() const { return {}; }
  std::string GetAllCustomTourReward() const { return {}; }
  Wallet GetTournamentReward(std::string_view /*tournamentName*/) const { return {}; }
  Wallet GetMatchReward(const GameMode& /*mode*/) const { return {}; }
  /// Coins for a realtime match.
  int GetEntryFee(int /*overs*/, MpModes /*mode*/) const { return 0; }

  /// Rewards the match that has just been decided; `OnMatchReward` is raised inside this call.
  void GratifyReward() { OnMatchReward.raise({}); }
  void GratifyReward(int /*overs*/, bool /*isWon*/, bool /*isTie*/, MpModes /*mode*/) { OnMatchReward.raise({}); }

  engine::Event<Wallet> OnMatchReward;
  engine::Event<Wallet> OnMatchRewardRV;
  engine::Event<Wallet> OnWalletUpdate;
};
