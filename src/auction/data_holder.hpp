#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/json.hpp"

namespace VazAuction {

/// An amount of the auction's money.
using Rupees = std::int64_t;
/// The unit in which prices are given and shown.
inline constexpr Rupees kLakh = 100'000;
/// An amount as it is shown: "425L".
std::string inLakh(Rupees amount);

enum class Role { BATSMAN, BOWLER, ALLROUNDER, WICKETKEEPER };
/// How good a player is, from A (best) to D. M stands for the marquee players, who have no other grade.
enum class Grade { A, B, C, D, M };
enum class CareerLevel { Capped, Uncapped, Overseas };
inline constexpr int kRoles = 4, kGrades = 4, kCareerLevels = 3;

// The names in the database, in the saves and on the screens. A text that is no such name gives none.
std::string_view nameOf(Role role);
std::string_view nameOf(Grade grade);
std::string_view nameOf(CareerLevel level);
std::optional<Role> roleOf(std::string_view name);
std::optional<Grade> gradeOf(std::string_view name);
std::optional<CareerLevel> careerLevelOf(std::string_view name);

/// What a player's card shows and the saves keep, besides what the rules need.
struct PlayerStats {
  std::string keyname;  // key in the registry of cricketers
  std::string ismarqueeplayer, isretentionplayer;
  std::string country, dob, age, battingstyle, bowlingstyle, t20caps, iplmatches;
  /// In lakh as the database has it, in rupees once the user has retained the player. The rules use
  /// `DataHolder::retentionPrice`.
  std::string retentionprice;
  FIELDS(keyname, ismarqueeplayer, isretentionplayer, country, dob, age, battingstyle, bowlingstyle, t20caps,
         iplmatches, retentionprice)
};

/// One player of the auction. Each has a single record, to which pools, squads and the list of the unsold point.
struct DataHolder {
  std::string PlayerName;  // no two players share a name
  Role PlayerType = Role::BATSMAN;
  /// The franchise of the player's last season, or "NA".
  std::string PrevTeam = "NA";
  Grade Pool = Grade::D;
  CareerLevel NT = CareerLevel::Uncapped;
  Rupees BasePrice = 0;
  /// What the player's old franchise pays to retain him.
  Rupees retentionPrice = 0;
  PlayerStats stats;

  /// The price that the buyer paid; 0 before a sale.
  Rupees SoldAt = 0;
  /// The buyer's code, "UNSOLD" after a turn without a buyer, "N/A" before the first turn.
  std::string SoldTo = "N/A";

  bool isMarquee() const { return Pool == Grade::M; }
  bool isOverseas() const { return NT == CareerLevel::Overseas; }
};

}  // namespace VazAuction
