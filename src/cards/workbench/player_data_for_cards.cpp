#include "cards/workbench/player_data_for_cards.hpp"

#include <fmt/format.h>

#include <array>
#include <utility>

#include "cards/card_records.hpp"
#include "engine/text.hpp"
#include "teams/all_player_data.hpp"
#include "teams/player_info.hpp"

namespace {

// One for each upgrade, beginning with that from level 1.
constexpr std::array<UpgradeCards, 4> kUpgrades{{
    {.levelvalues = 10, .BatSkillsPower = 1, .BatSkillsAccuracy = 3, .BallSkillsAccuracy = 4, .BallSkillsSpeed = 8},
    {.levelvalues = 15, .BatSkillsPower = 2, .BatSkillsAccuracy = 8, .BallSkillsAccuracy = 6, .BallSkillsSpeed = 10},
    {.levelvalues = 25, .BatSkillsPower = 4, .BatSkillsAccuracy = 15, .BallSkillsAccuracy = 14, .BallSkillsSpeed = 14},
    {.levelvalues = 35, .BatSkillsPower = 6, .BatSkillsAccuracy = 20, .BallSkillsAccuracy = 18, .BallSkillsSpeed = 18},
}};
constexpr int kLastLevel = static_cast<int>(kUpgrades.size()) + 1;
constexpr int kMost = 1'000'000;  // the highest number that a record may contain

struct Designed {
  const char* keyname;
  int level;
  CardType type;
  int copies;
};
// clang-format off
constexpr Designed kDesigned[]{
    {"ind_salvi",        1, CardType::gold,   12},
    {"aus_underhill",    2, CardType::gold,    6},
    {"eng_threlfall",    1, CardType::silver, 25},
    {"win_octave",       3, CardType::silver, 25},
    {"saf_hlatshwayo",   1, CardType::silver,  4},
    {"pak_hashmi",       4, CardType::gold,   20},
    {"slk_ranatunge",    2, CardType::silver, 15},
    {"nzl_hohepa",       1, CardType::silver,  9},
    {"ind_limaye",       2, CardType::gold,   17},
    {"eng_eckersley",    1, CardType::silver, 10},
    {"aus_mallory",      1, CardType::silver,  3},
    {"saf_dlamini",      3, CardType::gold,   11},
    {"pak_tareen",       2, CardType::silver,  8},
    {"afg_popal",        4, CardType::silver, 36},
    {"ban_sikder",       1, CardType::silver,  0},
    {"aus_wainwright",   1, CardType::gold,    7},
    {"ind_parekh",       3, CardType::silver, 14},
    {"eng_fothergill",   2, CardType::silver, 15},
    {"win_prosper",      1, CardType::silver, 10},
    {"zim_mudenda",      1, CardType::silver,  2},
    {"ind_nagpal",       2, CardType::gold,    9},
    {"eng_wolstenholme", 1, CardType::silver, 11},
    {"ire_doherty",      1, CardType::silver,  5},
    {"sco_maccrimmon",   4, CardType::silver, 12},
};
// clang-format on

constexpr std::array<std::pair<std::string_view, const char*>, 4> kRoleNames{{{PvPPlayerRole::Batsman, "Batsman"},
                                                                              {PvPPlayerRole::Bowler, "Bowler"},
                                                                              {PvPPlayerRole::allRounder, "Ar"},
                                                                              {PvPPlayerRole::wicketkeeper, "Wk"}}};

}  // namespace

const UpgradeCards* UpgradeCards::from(int level) {
  return level >= 1 && level < kLastLevel ? &kUpgrades.at(static_cast<std::size_t>(level) - 1) : nullptr;
}

std::vector<PlayerDataForCards> PlayerDataForCards::designed() {
  std::vector<PlayerDataForCards> cards;
  for (const Designed& row : kDesigned) {
    const auto& man = AllPlayerData::allPlayerInfos.at(row.keyname);
    PlayerDataForCards& card = cards.emplace_back();
    card.playerName = man->keyName;
    for (const auto& [role, name] : kRoleNames)
      if (role == man->role) card.playerRole = name;
    card.playerCountry = man->country;
    card.PlayerLevel = row.level;
    card.type = row.type;
    card.cardsCount = row.copies;
    card.batAccuracy = static_cast<int>(man->battingAccuracy);
    card.batPower = man->battingSkill;
    card.ballAccuracy = static_cast<int>(man->bowlingAccuracy);
    card.ballSpeed = static_cast<int>(man->bowlerAbility->maxBallSpeed);
  }
  return cards;
}

std::optional<PlayerDataForCards> PlayerDataForCards::read(std::string_view record) {
  constexpr std::size_t kFields = 10, kTexts = 5;
  const auto fields = engine::text::split(record, "&");
  if (fields.size() != kFields || fields[0].empty()) return {};
  PlayerDataForCards card;
  card.playerName = fields[0];
  card.playerRole = fields[1];
  card.playerCountry = fields[2];
  card.type = fields[4] == "gold" ? CardType::gold : CardType::silver;
  const auto level = engine::text::toInt(fields[3]);
  if (!level || *level < 1 || *level > kLastLevel) return {};
  card.PlayerLevel = *level;
  int* const numbers[]{&card.batAccuracy, &card.batPower, &card.ballAccuracy, &card.ballSpeed, &card.cardsCount};
  for (std::size_t i = 0; i < std::size(numbers); ++i) {
    const auto number = engine::text::toInt(fields[kTexts + i]);
    if (!number || *number < 0 || *number > kMost) return {};
    *numbers[i] = *number;
  }
  return card;
}

std::string PlayerDataForCards::record() const {
  return fmt::format("{}&{}&{}&{}&{}&{}&{}&{}&{}&{}", playerName, playerRole, playerCountry, PlayerLevel,
                     type == CardType::gold ? "gold" : "silver", batAccuracy, batPower, ballAccuracy, ballSpeed,
                     cardsCount);
}

Card PlayerDataForCards::card() const {
  Card shown;
  shown.keyname = playerName;
  shown.level = PlayerLevel;
  shown.cardType = type == CardType::gold ? "gold" : "common";
  shown.noOfCards = cardsCount;
  shown.cardsRequiredToUpgrade = {0};  // levels begin at 1, so the first entry is not used
  for (const UpgradeCards& upgrade : kUpgrades) shown.cardsRequiredToUpgrade.push_back(upgrade.levelvalues);
  return shown;
}

bool PlayerDataForCards::upgrade() {
  const UpgradeCards* next = UpgradeCards::from(PlayerLevel);
  if (!next || cardsCount < next->levelvalues) return false;
  batPower += next->BatSkillsPower;
  batAccuracy += next->BatSkillsAccuracy;
  ballAccuracy += next->BallSkillsAccuracy;
  ballSpeed += next->BallSkillsSpeed;
  cardsCount -= next->levelvalues;
  ++PlayerLevel;
  return true;
}
