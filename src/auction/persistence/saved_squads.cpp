#include "auction/persistence/saved_squads.hpp"

#include "engine/text.hpp"

namespace VazAuction::saved {

namespace {

using engine::text::split;

/// The grade stands only in the list of the unsold.
std::string write(const DataHolder& player, bool withGrade) {
  std::string text;
  const auto add = [&text](std::string_view field) { (text += field) += ';'; };
  add(player.PlayerName);
  add(nameOf(player.PlayerType));
  add(nameOf(player.NT));
  add(player.PrevTeam);
  if (withGrade) add(nameOf(player.Pool));
  player.stats.visitFields([&add](const char*, const auto&... stat) { (add(stat), ...); });
  return text + "|";
}

std::optional<DataHolder> readPlayer(std::string_view text, bool withGrade) {
  const auto fields = split(text, ";");
  if (fields.size() != (withGrade ? 17u : 16u)) return {};  // the last one is what follows the last ";"
  const auto role = roleOf(fields[1]);
  const auto level = careerLevelOf(fields[2]);
  const auto grade = withGrade ? gradeOf(fields[4]) : Grade::D;
  if (!role || !level || !grade) return {};
  DataHolder player{
      .PlayerName = fields[0], .PlayerType = *role, .PrevTeam = fields[3], .Pool = *grade, .NT = *level, .stats = {}};
  auto next = fields.begin() + (withGrade ? 5 : 4);
  player.stats.visitFields([&next](const char*, auto&... stat) { ((stat = *next++), ...); });
  return player;
}

std::optional<std::vector<DataHolder>> readPlayers(std::string_view text, bool withGrade) {
  std::vector<DataHolder> players;
  for (const std::string& record : split(text, "|", false)) {
    const auto player = readPlayer(record, withGrade);
    if (!player) return {};
    players.push_back(*player);
  }
  return players;
}

std::optional<Squad> readSquad(std::string_view text) {
  const auto parts = split(text, "!");
  if (parts.size() != 3) return {};
  const auto team = split(parts[0], "?");
  const auto purse = engine::text::toInteger(parts[1]);
  const auto cards = engine::text::toInt(parts[2]);
  const auto players = team.size() == 2 ? readPlayers(team[1], false) : std::nullopt;
  if (!players || !purse || !cards) return {};
  return Squad{team[0], *players, *purse, *cards};
}

}  // namespace

std::string write(const Franchise& team) {
  std::string text = team.code + "?";
  for (const DataHolder* player : team.squad) text += write(*player, false);
  return text + "!" + std::to_string(team.BalanceValue) + "!" + std::to_string(team.RetainCard) + "~";
}

std::string writeUnsold(const Players& players) {
  std::string text;
  for (const DataHolder* player : players) text += write(*player, true);
  return text;
}

std::optional<std::vector<Squad>> readSquads(std::string_view text) {
  std::vector<Squad> squads;
  for (const std::string& part : split(text, "~", false)) {
    const auto squad = readSquad(part);
    if (!squad) return {};
    squads.push_back(*squad);
  }
  if (squads.empty()) return {};
  return squads;
}

std::optional<std::vector<DataHolder>> readUnsold(std::string_view text) { return readPlayers(text, true); }

}  // namespace VazAuction::saved
