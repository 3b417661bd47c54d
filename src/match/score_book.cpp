#include "match/score_book.hpp"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <sstream>
#include <stdexcept>

#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "fielding/player.hpp"
#include "match/ball_char.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "match/player_data.hpp"
#include "match/team.hpp"
#include "teams/player_go_holder.hpp"
#include "teams/player_info.hpp"

using namespace Kova::Core::Common;

namespace {

/// The first name is the side's.
std::shared_ptr<Team> makeSide(const std::vector<std::string>& names, PlayerGOholder::Players players) {
  engine::Object& eleven = *players.front()->object.parent();
  while (players.size() + 1 < names.size()) players.emplace_back(engine::build("player", eleven).component<Player>());
  auto team = std::make_shared<Team>();
  team->fullName = team->displayName = names.at(0);
  for (std::size_t k = 0; k < players.size(); ++k) {
    auto info = std::make_shared<PlayerInfo>();
    info->keyName = info->name = info->fullName = k + 1 < names.size() ? names[k + 1] : fmt::format("Player {}", k + 1);
    info->role = "ALL_ROUNDER";
    info->battingAbility = std::make_shared<BattingAbility>();
    info->bowlerAbility = std::make_shared<BowlingAbility>();
    team->rosterPlayerInfos.push_back(info);
    players[k]->data->info = info;
  }
  team->rosterPlayers = team->bowlers = players;
  return team;
}

/// The parts that are not blank.
std::vector<std::string> split(std::string_view text, std::string_view at) {
  auto parts = engine::text::split(text, at);
  for (std::string& part : parts) part = engine::text::trimmed(part);
  std::erase(parts, "");
  return parts;
}

Player& find(const Team& side, std::string_view name) {
  const auto found =
      std::ranges::find_if(side.rosterPlayers, [&](auto& player) { return player->data->info->name == name; });
  if (found == side.rosterPlayers.end()) throw std::runtime_error(fmt::format("{} is not in the side", name));
  return **found;
}

std::string dismissal(const PlayerInningData& batsman) {
  const auto& ball = batsman.deliveryWhichGotUOut;
  if (!batsman.isOut || !ball) return "not out";
  if (ball->outType == OUT_TYPE::RUNOUT) return "run out";
  const char* how = ball->outType == OUT_TYPE::BOLD ? "b" : ball->outType == OUT_TYPE::LBW ? "lbw b" : "c, b";
  return fmt::format("{} {}", how, ball->bowler->info->name);
}

}  // namespace

ScoreBook::ScoreBook(int overs, std::vector<std::string> firstSide, std::vector<std::string> secondSide) {
  engine::Object& root = engine::openEmptyScene("score").root();
  Match::ensure();
  for (int i = 1; i <= 4; ++i)
    (new engine::Object(fmt::format("OverManagerForInning{}", i), &root))->add<OverManagement>();
  auto& players = (new engine::Object("players", &root))->add<PlayerGOholder>();

  Match& match = *Match::mmd;
  match.gameMode = std::make_shared<GameMode>();
  match.gameMode->mode = Mode::FULLGAME;
  match.noOfOvers = overs;
  match.userBatsFirst = true;
  match.yourTeam = makeSide(firstSide, players.yourPlayers);
  match.opponentTeam = makeSide(secondSide, players.oppPlayers);
  players.object.hide();  // nobody looks
  match.yourTeam->resetAllData();
  match.opponentTeam->resetAllData();
  match.buildInnings();
  startInnings(0);
}

void ScoreBook::startInnings(int number) {
  Match& match = *Match::mmd;
  const auto previous = number > 0 ? match.currentInnings : nullptr;
  if (!match.allInnings.at(static_cast<std::size_t>(number))) throw std::runtime_error("the match has no more innings");
  match.currentInnings = match.allInnings[static_cast<std::size_t>(number)];
  Innings& now = *match.currentInnings;
  if (previous) now.setUpInning(*previous);
  now.isStarted = true;
  now.overManager->reset();
  now.battingTeam->assignDefaultBattingRoles(0, 1);
  now.bowlingTeam->assignDefaultBowlingRoles(now.overManager->currentOver);
}

const Innings& ScoreBook::innings() const { return *Match::mmd->currentInnings; }

void ScoreBook::bowl(std::string_view bowler, std::string_view balls, std::string_view batsman) {
  Innings& now = *Match::mmd->currentInnings;
  now.bowlingTeam->changeToNextBowler(now.overManager->currentOver, find(*now.bowlingTeam, bowler));
  for (const std::string& ball : split(balls, " ")) {
    now.takeGuard();
    if (!batsman.empty()) face(batsman);
    now.score(read(ball, now), true);
    now.switchPlayer = true;
  }
}

/// He may come in for the one whose turn it is.
void ScoreBook::face(std::string_view batsman) {
  Innings& now = *Match::mmd->currentInnings;
  Team& side = *now.battingTeam;
  Player& wanted = find(side, batsman);
  if (&wanted == side.currentBatsman.get()) return;
  if (&wanted == side.runner.get()) return now.swapBatsmanRunnerSides();
  side.currentBatsman->SetPlayerRole(PlayerRole::fielder);  // not among the next to come in
  side.assignBatsmanRole(wanted.data->info);
}

std::shared_ptr<BallChar> ScoreBook::read(std::string_view text, const Innings& now) {
  auto ball = now.overManager->getNewBall();
  const auto wicket = [&](OUT_TYPE how, Player* out) {
    ball->isWicket = true;
    ball->outType = how;
    out->setOut(ball);
  };
  constexpr std::array runsBy{"", "r", "b", "lb"};
  Player *striker = now.battingTeam->currentBatsman, *other = now.battingTeam->runner;
  for (const std::string& part : split(text, "+")) {
    if (part == "Wd")
      ball->isWideBall = true;
    else if (part == "Nb")
      ball->isNoBall = true;
    else if (part == "W")
      wicket(OUT_TYPE::CATCH, striker);
    else if (part == "Wb")
      wicket(OUT_TYPE::BOLD, striker);
    else if (part == "Wl")
      wicket(OUT_TYPE::LBW, striker);
    else if (part == "RO" || part == "ROn")
      wicket(OUT_TYPE::RUNOUT, part == "RO" ? striker : other);
    else if (part == "4" || part == "6")
      ball->reachedBoundary = true, ball->hasBounced = part == "4";
    else if (part[0] >= '0' && part[0] <= '9' && std::ranges::count(runsBy, part.substr(1)))
      ball->runScore = part[0] - '0';
    else
      throw std::runtime_error(fmt::format("no such ball: {}", text));
  }
  return ball;
}

std::string ScoreBook::score(std::string_view text) {
  std::istringstream lines{std::string(text)};
  const auto next = [&lines] {
    std::string line;
    while (line.empty() && std::getline(lines, line)) line = engine::text::trimmed(line);
    return line;
  };
  const auto side = [&next] {
    const auto parts = split(next(), ":");
    auto names = split(parts.at(1), ",");
    names.insert(names.begin(), parts[0]);
    return names;
  };
  const int overs = std::stoi(next());
  auto first = side(), second = side();
  ScoreBook book(overs, std::move(first), std::move(second));

  int innings = 0;
  bool gap = false, begun = false;
  std::string cards;
  for (std::string line; std::getline(lines, line);) {
    if (line = engine::text::trimmed(line); line.empty()) {
      gap = begun;
      continue;
    }
    if (gap) {
      cards += scorecard(book.innings());
      book.startInnings(++innings);
    }
    gap = false;
    begun = true;
    const auto parts = split(line, ":");
    if (parts.size() < 2) throw std::runtime_error(fmt::format("nobody bowls in \"{}\"", line));
    const auto who = split(parts.at(0), " to ");
    book.bowl(who.at(0), parts[1], who.size() > 1 ? who[1] : "");
  }
  return cards + scorecard(book.innings());
}

std::string scorecard(const Innings& innings) {
  const OverManagement& scorer = *innings.overManager;
  std::string card = fmt::format("{} {}/{} ({} overs)\n", innings.battingTeam->fullName, scorer.totalRuns,
                                 innings.wicketsFallen, scorer.oversStatusString());
  int offTheBat = 0;
  for (const auto& player : innings.battingTeam->rosterPlayers) {
    const auto figures = player->data->getData(innings.inningIndex);
    if (!figures || (figures->deliveriesPlayed.empty() && !figures->isOut)) continue;
    offTheBat += figures->runsScored;
    card += fmt::format("  {:<20} {:<22} {:>3} ({:>3})  {}x4 {}x6\n", player->data->info->name, dismissal(*figures),
                        figures->runsScored, figures->ballsFaced, figures->foursHit, figures->sixesHit);
  }

  int wides = 0, noBalls = 0;
  std::vector<std::string> falls;
  for (const auto& over : scorer.overs) {
    int legal = 0;
    for (const auto& ball : over->balls) {
      wides += ball->isWideBall;
      noBalls += ball->isNoBall;
      legal += ball->isLegal();
      if (ball->isWicket)
        falls.push_back(fmt::format("{}-{} ({}, {}.{})", falls.size() + 1, ball->scoreTillThisDelivery,
                                    ball->outPlayer->info->name, over->overNo - 1, legal));
    }
  }
  card += fmt::format("  {:<43} {:>3}\n", fmt::format("Extras (w {}, nb {})", wides, noBalls),
                      scorer.totalRuns - offTheBat);
  if (!falls.empty()) card += fmt::format("  Fall of wickets: {}\n", fmt::join(falls, ", "));

  for (const auto& player : innings.bowlingTeam->rosterPlayers) {
    const auto figures = player->data->getData(innings.inningIndex);
    if (!figures || figures->deliveriesBowled.empty()) continue;
    card += fmt::format("  {:<20} {}.{}-{}-{}-{}\n", player->data->info->name, figures->oversBowled(),
                        figures->currentOverBallsBowled(), figures->maidenOversBowled, figures->runsGiven,
                        figures->wicketsTaken);
  }
  return card;
}

std::string scorecards() {
  std::string cards;
  for (const auto& innings : Match::mmd->allInnings)
    if (innings && innings->isStarted) cards += scorecard(*innings);
  return cards;
}
