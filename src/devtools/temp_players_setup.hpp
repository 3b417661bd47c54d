#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/json.hpp"

/// The eleven of a bot, by the keys of its cricketers.
struct BotStrategy {
  std::vector<std::string> bowling_order;
  std::vector<std::string> team;
  std::string captain;
  std::string keeper;
  FIELDS(bowling_order, team, captain, keeper)
};
struct Strategies {
  std::vector<BotStrategy> bot_strategy;
  FIELDS(bot_strategy)
};

/// Reads the elevens of the bots, and asks the staging host of the card mode for the cards of its fifty test users.
class TempPlayersSetup : public engine::Component {
 public:
  static constexpr int kUsers = 50;

  Strategies strategies;

  void loadBotsStrategy();
  void getCardCollection(const std::string& userid);

 private:
  void start() override;
  static engine::Routine ask(std::string userid, std::string token);
};
