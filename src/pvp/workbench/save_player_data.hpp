#pragma once

#include <string>
#include <vector>

#include "pvp/workbench/player_data_for_cards.hpp"

/// What the builder keeps of each user: his cards and his eleven in a file each, and the captain.
struct SavePlayerData {
  enum class typeXi { playingXi, Cards };

  /// Without damaged records, and every man once.
  static std::vector<PlayerDataForCards> GetData(typeXi type);
  /// False where the disk refuses; the file then is as it was.
  static bool SaveData(const std::vector<PlayerDataForCards>& cards, typeXi type);

  static std::string captain();
  static void keepCaptain(const std::string& playerName);
};
