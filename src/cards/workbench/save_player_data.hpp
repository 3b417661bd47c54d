#pragma once

#include <string>
#include <vector>

#include "cards/workbench/player_data_for_cards.hpp"

/// The files in which the developers' card builder stores each user's cards and eleven, and the preference with his
/// captain.
struct SavePlayerData {
  enum class typeXi { playingXi, Cards };

  /// Reads the cards. Damaged records and second cards of the same cricketer are left out.
  static std::vector<PlayerDataForCards> GetData(typeXi type);
  /// Returns false if the file could not be written. It is then unchanged.
  static bool SaveData(const std::vector<PlayerDataForCards>& cards, typeXi type);

  static std::string captain();
  static void keepCaptain(const std::string& playerName);
};
