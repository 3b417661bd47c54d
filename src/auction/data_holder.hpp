#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/json.hpp"

namespace VazAuction {

/// All money of the auction.
using Rupees = std::int64_t;
/// What prices are given and shown in.
inline constexpr Rupees kLakh = 100'000;
/// As players read it: "425L".
std::string inLakh(Rupees amount);

enum class Role { BATSMAN, BOWLER, ALLROUNDER, WICKETKEEPER };
/// How good a player is. The marquee players have none but this one.
enum class Grade { A, B, C, D, M };
enum class CareerLevel { Capped, Uncapped, Overseas };
inline constexpr int kRoles = 4, kGrades = 4, kCareerLevels = 3;

// As the database, the saves and the screens have them; none for any other text.
std::string_view nameOf(Role role);
std::string_view nameOf(Grade grade);
std::string_view nameOf(CareerLevel level);
std::optional<Role> roleOf(std::string_view name);
std::optional<Grade> gradeOf(std::string_view name);
std::optional<CareerLevel> careerLevelOf(std::string_view name);

/// What a player's card and the saves tell of him.
struct PlayerStats {
  std::string keyname;  // in the registry of cricketers
  std::string ismarqueeplayer, isretentionplayer;
  std::string country, dob, age, battingstyle, bowlingstyle, t20caps, iplmatches;
  /// In lakh; in rupees once the user has retained him. The rules go by `DataHolder::retentionPrice`.
  std::string retentionprice;
  FIELDS(keyname, ismarqueeplayer, isretentionplayer, country, dob, age, battingstyle, bowlingstyle, t20caps,
         iplmatches, retentionprice)
};

/// One player of the auction. There is one such record of him, which pools, squads and the list of the unsold share.
struct DataHolder {
  std::string PlayerName;  // his alone
  Role PlayerType = Role::BATSMAN;
  /// The franchise that he played for, or "NA".
  std::string PrevTeam = "NA";
  Grade Pool = Grade::D;
  CareerLevel NT = CareerLevel::Uncapped;
  Rupees BasePrice = 0;
  /// What his franchise pays to keep him.
  Rupees retentionPrice = 0;
  PlayerStats stats;

  /// 0 until somebody buys him.
  Rupees SoldAt = 0;
  /// The buyer's code, "UNSOLD" after a turn that nobody won.
  std::string SoldTo = "N/A";

  bool isMarquee() const { return Pool == Grade::M; }
  bool isOverseas() const { return NT == CareerLevel::Overseas; }
};

}  // namespace VazAuction
