#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "teams/card.hpp"

enum class CardType { gold, silver };

/// An upgrade from one level to the next: the copies that it takes, and what it adds to each ability.
struct UpgradeCards {
  int levelvalues;
  int BatSkillsPower, BatSkillsAccuracy, BallSkillsAccuracy, BallSkillsSpeed;

  /// Returns null for the last level.
  static const UpgradeCards* from(int level);
};

/// A card of the developers' card builder, which works on files. The cricketer's abilities are stored in the card
/// itself.
struct PlayerDataForCards {
  /// The cricketer's key in the registry.
  std::string playerName;
  /// "Batsman", "Bowler", "Ar" or "Wk". A card with any other role cannot join an eleven.
  std::string playerRole;
  std::string playerCountry;
  /// From 1 to 5.
  int PlayerLevel = 1;
  CardType type = CardType::silver;
  int batAccuracy = 0, batPower = 0;
  int ballAccuracy = 0, ballSpeed = 0;  // km/h
  /// Copies towards the next upgrade.
  int cardsCount = 0;

  /// The cards with which the builder starts. Names and roles come from the registry.
  static std::vector<PlayerDataForCards> designed();
  /// Reads one record of a file. Returns nothing if it is damaged.
  static std::optional<PlayerDataForCards> read(std::string_view record);
  std::string record() const;

  /// Converts the card to the kind that all other screens show.
  Card card() const;
  /// Returns false and changes nothing if the card has too few copies or is at its last level.
  bool upgrade();
};
