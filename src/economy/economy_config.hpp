#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "economy/economy_data.hpp"
#include "engine/component.hpp"
#include "engine/per_game.hpp"

/// Owner of the economy's configuration. One that is fetched counts from the next start on, so that no price changes
/// while the player looks at it.
class EconomyConfig : public engine::Component {
 public:
  static constexpr std::string_view kBuiltInVersion = "1.10";

  static engine::Ref<EconomyConfig> instance;
  /// Of the configuration in force. Every record of a movement of money carries it.
  static inline engine::PerGame<std::string> version = std::string(kBuiltInVersion);

  void Refresh(std::string_view newVersion);

 private:
  void wake() override;
  EconomyDataResources load() const;
  engine::Routine fetch(std::string wanted);

  std::filesystem::path filepath;
};
