#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "pvp/card.hpp"

enum class CardType { gold, silver };

/// What an upgrade from a level takes, in copies of the card, and brings.
struct UpgradeCards {
  int levelvalues;
  int BatSkillsPower, BatSkillsAccuracy, BallSkillsAccuracy, BallSkillsSpeed;

  /// Null at the last level.
  static const UpgradeCards* from(int level);
};

/// A card of the builder on files. What the man does with it is written on the card itself.
struct PlayerDataForCards {
  /// His key in the registry.
  std::string playerName;
  /// "Batsman", "Bowler", "Ar" or "Wk". Whoever is something else has no place in an eleven.
  std::string playerRole;
  std::string playerCountry;
  /// From 1 to 5.
  int PlayerLevel = 1;
  CardType type = CardType::silver;
  int batAccuracy = 0, batPower = 0;
  int ballAccuracy = 0, ballSpeed = 0;  // km/h
  /// Copies towards the next upgrade.
  int cardsCount = 0;

  /// Those of the builder's first start, with what the registry says of the men.
  static std::vector<PlayerDataForCards> designed();
  /// Of a record in a file; none where it is damaged.
  static std::optional<PlayerDataForCards> read(std::string_view record);
  std::string record() const;

  /// As all screens show cards.
  Card card() const;
  /// False, and nothing changes, where it has too few copies or is at its last level.
  bool upgrade();
};
