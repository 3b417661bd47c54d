#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "cards/card_records.hpp"
#include "core/forward.hpp"
#include "teams/look/model_look_config.hpp"

/// A cricketer's abilities under one card. Without figures on the card he plays at the bottom of his own range.
struct PlayerPoints {
  std::string keyname;
  int level = 0;
  std::string cardType;
  float battingAccuracy = 0, bowlingAccuracy = 0;
  /// Used where the computer plays for or against the cricketer.
  int battingSkill = 0, bowlingSkill = 0;
  float minPower = 0, maxPower = 0;
  /// In km/h.
  float minBowlingSpeed = 0, maxBowlingSpeed = 0;
  float minTurn = 0, maxTurn = 0;

  /// `playerInfo` is the cricketer as the database has him.
  PlayerPoints(const Card& card, const Kova::Core::Common::PlayerInfo& playerInfo);
  void applyTo(Kova::Core::Common::PlayerInfo& player) const;
};

/// What `createTeam` needs for a side of cards.
struct SideOfCards {
  const Strategy& strategy;
  std::string_view ownersName;
  /// The sprite that is shown as the side's flag.
  std::string picture;
  int captainIndex = 0;
  std::map<std::string, Kova::Core::Common::ModelLookConfig> jerseyConfig;
  /// Added to the side's id, so that it differs from a side whose owner has the same name.
  std::string_view idEnding = "";
};
/// Builds the side. Returns null unless the strategy names eleven different players whom the database knows.
std::shared_ptr<Team> createTeam(const SideOfCards& side);

struct PVPFixture {
  /// Sets the rules of a match with cards, and hands both sides to it.
  static void setUpMatch();
  /// Hands both sides to the match, with the abilities that their cards give.
  static void ModifyPvpPlayerInfo();
};
