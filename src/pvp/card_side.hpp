#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "pvp/card_records.hpp"
#include "teams/model_look_config.hpp"

class Team;
namespace Kova::Core::Common {
struct PlayerInfo;
}

/// What a cricketer can do under one card: a card without figures leaves him at the bottom of his own range.
struct PlayerPoints {
  std::string keyname;
  int level = 0;
  std::string cardType;
  float battingAccuracy = 0, bowlingAccuracy = 0;
  /// By which the computer's men play, and those whom it plays against.
  int battingSkill = 0, bowlingSkill = 0;
  float minPower = 0, maxPower = 0;
  /// km/h
  float minBowlingSpeed = 0, maxBowlingSpeed = 0;
  float minTurn = 0, maxTurn = 0;

  /// `playerInfo` is the database's.
  PlayerPoints(const Card& card, const Kova::Core::Common::PlayerInfo& playerInfo);
  void applyTo(Kova::Core::Common::PlayerInfo& player) const;
};

/// Whose side it is.
struct SideOfCards {
  const Strategy& strategy;
  std::string_view ownersName;
  /// The sprite that stands for its flag.
  std::string picture;
  int captainIndex = 0;
  std::map<std::string, Kova::Core::Common::ModelLookConfig> jerseyConfig;
  /// Tells it from a side whose owner has the same name.
  std::string_view idEnding = "";
};
/// Null where the strategy is no eleven of men whom the database knows.
std::shared_ptr<Team> createTeam(const SideOfCards& side);

struct PVPFixture {
  /// The rules of a match with cards, and both sides.
  static void setUpMatch();
  /// Hands both sides to the match, with what their cards let them do.
  static void ModifyPvpPlayerInfo();
};
