/*
 * Loads recorded innings from two JSON resources and hands them out by campaign and kind of
 * player. Both tables are parsed at the first call of played() and kept until the program ends, so
 * the references it returns stay valid. read() and written() convert an innings from and to text.
 */
#include "contests/server/recorded_innings.hpp"

#include <map>

#include "engine/files.hpp"
#include "engine/json.hpp"
#include "engine/log.hpp"
#include "engine/text.hpp"

namespace recorded_innings {

namespace {

/// By campaign and hands: "2 newcomer".
using Table = std::map<std::string, std::vector<Innings>>;

Table readTable(std::string_view file) {
  using Texts = std::map<std::string, std::vector<std::string>>;
  const auto texts = engine::json::read<Texts>(engine::files::resource(file).value_or(""));
  // A missing or damaged file is logged and gives an empty table, so played() then finds none.
  if (!texts) engine::logError("The innings of the contests are missing or damaged");
  Table table;
  for (const auto& [kind, innings] : texts.value_or(Texts()))
    for (const std::string& text : innings) table[kind].push_back(read(text));
  return table;
}

}  // namespace

const std::vector<Innings>& played(int campaignID, Hands hands, Recording recording) {
  static const Table latest = readTable("server/contest_innings.json");
  static const Table first = readTable("server/contest_innings_first.json");
  const Table& table = recording == Recording::latest ? latest : first;
  // Static, because a reference to it is returned.
  static const std::vector<Innings> none;
  const auto found = table.find(std::to_string(campaignID) + (hands == Hands::newcomer ? " newcomer" : " computer"));
  return found == table.end() ? none : found->second;
}

std::string written(const Innings& innings) {
  std::string text;
  for (const CashLeagueInningData& ball : innings) {
    if (!text.empty()) text += ' ';
    text += std::to_string(ball.runScore);
    if (ball.reachedBoundary) text += 'r';
    if (ball.hasBounced) text += 'b';
    if (ball.isWicket) text += 'w';
  }
  return text;
}

// The text has no totals, so they are added up again: "4rb 1 0w" gives the totals 4, 5 and 5.
Innings read(const std::string& text) {
  Innings innings;
  int total = 0;
  for (const std::string& ball : engine::text::split(text, " ")) {
    const auto has = [&ball](char mark) { return ball.find(mark) != std::string::npos; };
    const int runs = engine::text::toInt(ball.substr(0, ball.find_first_of("rbw"))).value_or(0);
    total += runs;
    innings.push_back({runs, has('r'), has('b'), total, has('w')});
  }
  return innings;
}

}  // namespace recorded_innings
