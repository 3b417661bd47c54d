#include "auction/persistence/saved_squads.hpp"

#include "engine/text.hpp"

namespace VazAuction::saved {

namespace {

using engine::text::split;

/// Writes a player. The last field is the price for a squad (empty for a retained player); an unsold player has a
/// grade among the fields instead.
std::string write(const DataHolder& player, const Franchise* team) {
  std::string text;
  const auto add = [&text](std::string_view field) { (text += field) += ';'; };
  add(player.PlayerName);
  add(nameOf(player.PlayerType));
  add(nameOf(player.NT));
  add(player.PrevTeam);
  if (!team) add(nameOf(player.Pool));
  player.stats.visitFields([&add](const char*, const auto&... stat) { (add(stat), ...); });
  if (team) add(player.SoldTo == team->code ? std::to_string(player.SoldAt) : "");
  return text + "|";
}

/// Reads a player. `team` is empty for an unsold one.
std::optional<DataHolder> readPlayer(std::string_view text, std::string_view team) {
  auto fields = split(text, ";");
  fields.pop_back();                                                   // the empty text after the last ";"
  if (!team.empty() && fields.size() == 15) fields.emplace_back("0");  // an older version saved no prices
  if (fields.size() != 16) return {};
  const auto role = roleOf(fields[1]);
  const auto level = careerLevelOf(fields[2]);
  const auto grade = team.empty() ? gradeOf(fields[4]) : Grade::D;
  if (!role || !level || !grade) return {};
  DataHolder player{
      .PlayerName = fields[0], .PlayerType = *role, .PrevTeam = fields[3], .Pool = *grade, .NT = *level, .stats = {}};
  auto next = fields.begin() + (team.empty() ? 5 : 4);
  player.stats.visitFields([&next](const char*, auto&... stat) { ((stat = *next++), ...); });
  if (team.empty() || next->empty()) return player;
  const auto price = engine::text::toInteger(*next);
  if (!price) return {};
  player.SoldTo = team;
  player.SoldAt = *price;
  return player;
}

std::optional<std::vector<DataHolder>> readPlayers(std::string_view text, std::string_view team) {
  std::vector<DataHolder> players;
  for (const std::string& record : split(text, "|", false)) {
    const auto player = readPlayer(record, team);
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
  const auto players = team.size() == 2 ? readPlayers(team[1], team[0]) : std::nullopt;
  if (!players || !purse || !cards) return {};
  return Squad{team[0], *players, *purse, *cards};
}

}  // namespace

std::string write(const Franchise& team) {
  std::string text = team.code + "?";
  for (const DataHolder* player : team.squad) text += write(*player, &team);
  return text + "!" + std::to_string(team.BalanceValue) + "!" + std::to_string(team.RetainCard) + "~";
}

std::string writeUnsold(const Players& players) {
  std::string text;
  for (const DataHolder* player : players) text += write(*player, nullptr);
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

std::optional<std::vector<DataHolder>> readUnsold(std::string_view text) { return readPlayers(text, ""); }

}  // namespace VazAuction::saved
