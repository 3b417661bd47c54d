#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "economy/economy_data.hpp"
#include "engine/per_game.hpp"
#include "engine/single.hpp"

/// Owner of the economy's configuration. One that is fetched counts from the next start on, so that no price changes
/// while the player looks at it.
class EconomyConfig : public engine::Single<EconomyConfig> {
 public:
  static constexpr std::string_view kBuiltInVersion = "1.10";

  /// Of the configuration in force. Every record of a movement of money carries it.
  static inline engine::PerGame<std::string> version = std::string(kBuiltInVersion);

  /// The first start of a game, or of a newer one, goes by the prices of the server in the game: what is fetched would
  /// count from the second start on. Leaves it to the server where one is configured.
  static void beginWithServers();
  void Refresh(std::string_view newVersion);

 private:
  void wake() override;
  static EconomyDataResources load();
  engine::Routine fetch(std::string wanted);
};
