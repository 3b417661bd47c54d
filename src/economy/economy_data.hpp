#pragma once

#include <string>
#include <vector>

#include "economy/item_config.hpp"

/// The economy's configuration, as far as its checksum covers it. Maps keep the order of the text that they came from.
struct EconomyData {
  struct MatchMultipliers {
    float baseMultiplier = 0;
    FIELDS(baseMultiplier)
  };
  struct MatchModeParams {
    MatchMultipliers coinMultiplier;
    FIELDS(coinMultiplier)
  };
  struct TournamentMultipliers {
    int baseWinBonus = 0;
    FIELDS(baseWinBonus)
  };
  struct TournamentParams {
    TournamentMultipliers ticketMultiplier;
    FIELDS(ticketMultiplier)
  };
  struct CustomTourMultiplier {
    float multiplier = 0;
    FIELDS(multiplier)
  };
  struct CustomTourParams {
    CustomTourMultiplier ticketMultiplier;
    FIELDS(ticketMultiplier)
  };

  engine::json::Text version;
  int baseMatchCoinValue = 0;
  int baseTicketValue = 0;
  int baseTicketSlot = 0;
  int maxTicketSlot = 0;
  engine::OrderedMap<std::string, MatchModeParams> exponentialMatchMultiplier;
  engine::OrderedMap<std::string, TournamentParams> tournamentRewards;
  engine::OrderedMap<std::string, CustomTourParams> customTourRewards;
  engine::OrderedMap<std::string, ItemConfig> stadiumData;
  engine::OrderedMap<std::string, std::vector<ItemConfig>> storeItems;
  engine::OrderedMap<std::string, std::vector<ItemConfig>> unlockableItems;
  engine::json::Text checksum;
  engine::json::Text timeStamp;

  FIELDS(version, baseMatchCoinValue, baseTicketValue, baseTicketSlot, maxTicketSlot, exponentialMatchMultiplier,
         tournamentRewards, customTourRewards, stadiumData, storeItems, unlockableItems, checksum, timeStamp)
};
