#include "told_book.hpp"

#include <fmt/format.h>

#include "match/innings/innings.hpp"
#include "score/ball_char.hpp"
#include "score/over_management.hpp"

namespace nets::told {

using Kova::Core::Common::OUT_TYPE;

namespace {

bool isLegal(const Book::Ball& ball) { return !ball.isWideBall && !ball.isNoBall; }
bool isRunOut(const Book::Ball& ball) { return ball.isWicket && ball.outType == OUT_TYPE::RUNOUT; }
/// A ball that reaches the rope, unless a batsman is out: then only what was run counts.
bool isBoundary(const Book::Ball& ball) { return ball.reachedBoundary && !ball.isWicket; }

}  // namespace

int Book::extrasOf(const Ball& ball) { return ball.isWideBall + ball.isNoBall; }

int Book::runsOff(const Ball& ball) {
  if (ball.isWicket && !isRunOut(ball)) return 0;
  return extrasOf(ball) + (!isBoundary(ball) ? ball.runScore : ball.hasBounced ? 4 : 6);
}

std::string Book::mark(const Ball& ball) {
  std::string text = ball.isWicket ? "W" : "";
  const auto add = [&text](std::string_view part) { text += (text.empty() ? "" : "+") + std::string(part); };
  if (ball.isNoBall) add("NB");
  if (ball.isWideBall) add("WD");
  const int runs = runsOff(ball) - extrasOf(ball);
  if (runs > 0 || text.empty()) add(std::to_string(runs));
  return text;
}

Book::Book(const Innings& innings) {
  if (!innings.overManager) return;
  int given = 0;  // runs in this over
  for (const auto& part : innings.overManager->overs)
    for (const auto& each : part->balls) {
      const Ball& ball = *each;
      const int worth = runsOff(ball), own = worth - extrasOf(ball);
      balls.push_back(&ball);
      over.push_back(&ball);
      runs += worth;
      given += worth;
      extras += extrasOf(ball);
      legal += isLegal(ball);
      fours += isBoundary(ball) && ball.hasBounced;
      sixes += isBoundary(ball) && !ball.hasBounced;

      Batting& batsman = batting[ball.batsman];
      batsman.runs += own;  // by the game's own rule also what is run off a wide
      batsman.balls += isLegal(ball);
      batsman.fours += isBoundary(ball) && ball.hasBounced;
      batsman.sixes += isBoundary(ball) && !ball.hasBounced;
      Bowling& bowler = bowling[ball.bowler];
      bowler.runs += worth;
      bowler.balls += isLegal(ball);
      bowler.wides += ball.isWideBall;
      bowler.noBalls += ball.isNoBall;
      bowler.wickets += ball.isWicket && !isRunOut(ball);
      if (ball.isWicket) {
        falls.emplace_back(runs, ++wickets);
        batting[ball.outPlayer ? ball.outPlayer : ball.batsman].out = &ball;
      }
      if (!isLegal(ball) || legal % 6 != 0) continue;
      bowler.maidens += given == 0;
      overBefore = std::exchange(over, {});
      given = 0;
    }
}

Book::Batting Book::batted(const Man* man) const {
  const auto found = batting.find(man);
  return found == batting.end() ? Batting() : found->second;
}
Book::Bowling Book::bowled(const Man* man) const {
  const auto found = bowling.find(man);
  return found == bowling.end() ? Bowling() : found->second;
}

std::string Book::overs() const { return fmt::format("{}.{}", legal / 6, legal % 6); }

float Book::rate() const { return legal > 0 ? static_cast<float>(runs) * 6 / static_cast<float>(legal) : 0; }

}  // namespace nets::told
