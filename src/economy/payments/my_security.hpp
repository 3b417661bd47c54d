#pragma once

#include <string_view>

struct EconomyData;
class UserProfile;

/// Proves that a record came from the game's server and was not edited on the device.
class MySecurity {
 public:
  /// Adds the checksum and time that `Verify` expects.
  static void Sign(EconomyData& economyData, std::string_view timeStamp);
  static bool Verify(const EconomyData& economyData, std::string_view checksum, std::string_view timeStamp);
  static bool Verify(const UserProfile& profile, std::string_view checksum);
};
