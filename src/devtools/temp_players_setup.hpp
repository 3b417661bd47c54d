#pragma once

#include <string>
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

/// How other players see a bot: its team and its id.
struct info {
  std::string team_logo;
  std::string team_name;
  std::string login_id;
  FIELDS(team_logo, team_name, login_id)
};
struct Profiles {
  std::vector<::info> info;
  FIELDS(info)
};

/// Reads the elevens of the bots, and asks the staging host of the card mode for the cards of its fifty test users.
class TempPlayersSetup : public engine::Component {
 public:
  static constexpr int kUsers = 50;

  Strategies strategies;
  Profiles bot_profiles;

  void loadBotsStrategy();
  /// Does nothing: there is no file with profiles of bots yet.
  void loadBotProfiles() {}
  void getCardCollection(const std::string& userid);

 private:
  void start() override;
  static engine::Routine ask(std::string userid, std::string token);
};
