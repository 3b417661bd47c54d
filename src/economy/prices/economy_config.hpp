#pragma once

#include <string>
#include <string_view>

#include "economy/prices/economy_data.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"

/// Loads the economy's configuration: prices and rewards. A newly fetched one takes effect at the next start, so that
/// no price changes while the player looks at it.
class EconomyConfig : public engine::Single<EconomyConfig> {
 public:
  static constexpr std::string_view kBuiltInVersion = "1.10";

  /// The version of the configuration in force. Every transaction record carries it.
  static inline engine::PerGame<std::string> version = std::string(kBuiltInVersion);

  /// Called before `wake`. Stores the newest prices of the server inside the game where this device has none or older
  /// ones; otherwise they would take effect only at the second start. Does nothing where an economy server is
  /// configured.
  static void beginWithServers();
  void Refresh(std::string_view newVersion);

 private:
  void wake() override;
  static EconomyDataResources load();
  engine::Routine fetch(std::string wanted);
};
