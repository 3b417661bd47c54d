// Plays matches and finds what a player is told that is not true.

#include "told.hpp"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <map>
#include <ranges>

#include "engine/log.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "film.hpp"
#include "match/match.hpp"
#include "nets.hpp"
#include "told_boards.hpp"
#include "told_cards.hpp"
#include "told_matches.hpp"

namespace nets::told {

namespace {

enum class Fault { isFalse, late, missing, unknown };
constexpr std::array<std::string_view, 4> kFaults{"false", "late", "missing", "without a rule"};
std::string_view nameOf(Fault fault) { return kFaults.at(static_cast<std::size_t>(fault)); }

constexpr std::array<std::string_view, 5> kWays{"voice", "text", "scene", "umpire", "reaction"};
std::string_view nameOf(By by) { return kWays.at(static_cast<std::size_t>(by)); }

/// True if a rule is about this topic.
bool matches(const Rule& rule, const Told& told) {
  if (!engine::text::contains(told.words, rule.words)) return false;
  return rule.topic.ends_with('*') ? told.topic.starts_with(rule.topic.substr(0, rule.topic.size() - 1))
                                   : told.topic == rule.topic;
}

/// The ball in one line.
std::string inWords(const Ball& ball) {
  std::string text = ball.place + ":";
  const auto add = [&](double at, std::string_view what) {
    if (at < Ball::kNever) text += fmt::format(" {} at {:.1f},", what, at - ball.released);
  };
  add(ball.hit,
      fmt::format("{} at {:.0f} m/s, up to {:.1f} m,", ball.isEdged ? "edged" : "hit", ball.speed, ball.highest));
  add(ball.padded, "on the body");
  add(ball.down, fmt::format("down {:.0f} m out", ball.landed));
  add(ball.rope, ball.isSix ? "six" : "four");
  add(ball.dropped, "dropped");
  add(ball.fumbled, "fumbled");
  add(ball.taken, fmt::format("the {} {} it", ball.taker, ball.isDive ? "dives for" : "has"));
  add(ball.stumps, "stumps broken");
  add(ball.dead, "dead");
  for (const auto& [decision, at] : ball.signals) add(at, fmt::format("signal {}", decision));
  add(ball.scored, "scored as " + (ball.isScored() ? ball.score.ballStatus() : ""));
  add(ball.matchOver, ball.result);
  return text;
}

/// Prints the lines that somebody who listens to all matches hears most often.
void printWorn(const std::map<std::string, int>& heard) {
  constexpr std::size_t kRows = 12;
  std::vector<std::pair<int, std::string>> lines;
  for (const auto& [line, times] : heard) lines.emplace_back(times, line);
  std::ranges::sort(lines, std::greater{});
  fmt::print("Heard most often:\n");
  for (const auto& [times, line] : lines | std::views::take(kRows)) fmt::print("{:5} times {}\n", times, line);
}

}  // namespace

struct Judge::Findings {
  struct Row {
    int times = 0;
    std::string example;
  };
  std::map<std::pair<Fault, std::string>, Row> rows;
  std::array<int, kFaults.size()> faults{};
  std::array<int, kWays.size()> told{};
  int balls = 0;
  std::map<std::string, int> heard;  // how often each spoken line
  std::vector<std::string> saidLast;
  std::map<std::string, int> repeated;  // how often each one was said at two balls in a row

  void add(Fault fault, const std::string& what, std::string example) {
    ++faults.at(static_cast<std::size_t>(fault));
    Row& row = rows[{fault, what}];
    if (row.times++ == 0) row.example = std::move(example);
  }

  // Both return what is wrong, for the account of the ball.
  std::string judge(const Case& c);
  std::string judge(const Duty& duty, const Ball& ball, std::span<const Told> all);

  /// Counts the lines that were spoken at a ball.
  void listen(std::span<const Told> all);
};

std::string Judge::Findings::judge(const Case& c) {
  constexpr double kSlack = 0.02;  // seconds; a frame
  const Told& one = c.told;
  ++told.at(static_cast<std::size_t>(one.by));
  const std::string what = fmt::format("{} {}", nameOf(one.by), one.topic);
  std::string verdict;
  bool isKnown = one.by != By::voice;
  const std::span<const Rule> rules = one.by == By::voice      ? spokenRules()
                                      : one.by == By::reaction ? reactionRules()
                                                               : std::span<const Rule>();
  for (const Rule& rule : rules) {
    if (!matches(rule, one)) continue;
    isKnown = true;
    const double event = rule.event ? c.ball.*rule.event : one.at;
    const bool isFalse = !rule.isTrue(c) || one.at < event - kSlack;
    if (!isFalse && (rule.within == 0 || one.at <= event + rule.within)) continue;
    const Fault fault = isFalse ? Fault::isFalse : Fault::late;
    verdict += fmt::format("  <- {}: {}", nameOf(fault), rule.when);
    add(fault, what + (rule.words.empty() ? "" : fmt::format(" \"{}\"", rule.words)),
        fmt::format("\"{}\" at {:.1f}, but it is for: {}\n      {}", one.words, one.at - c.ball.released, rule.when,
                    inWords(c.ball)));
  }
  if (!isKnown) add(Fault::unknown, what, one.words);
  return verdict;
}

std::string Judge::Findings::judge(const Duty& duty, const Ball& ball, std::span<const Told> all) {
  const std::optional<double> since = duty.since(ball);
  if (!since) return {};
  const auto named = std::ranges::find_if(all, duty.isNamed);
  const bool isMissing = named == all.end();
  if (!isMissing && named->at <= *since + duty.within) return {};
  const Fault fault = isMissing ? Fault::missing : Fault::late;
  add(fault, std::string(duty.what), (isMissing ? "" : fmt::format("{:.1f} s: ", named->at - *since)) + inWords(ball));
  return fmt::format("         <- {}: {}\n", nameOf(fault), duty.what);
}

void Judge::Findings::listen(std::span<const Told> all) {
  std::vector<std::string> said;
  for (const Told& one : all) {
    if (one.by != By::voice) continue;
    ++heard[one.words];
    if (std::ranges::count(saidLast, one.words) > 0) ++repeated[one.words];
    said.push_back(one.words);
  }
  saidLast = std::move(said);
}

Judge::Judge(std::string word) : word_(std::move(word)), findings_(std::make_unique<Findings>()) {}
Judge::~Judge() = default;

void Judge::hear(Told told) { told_.push_back(std::move(told)); }

void Judge::ballIsOver(const Ball& ball, const Ball* last) {
  static const std::array duties{spokenDuties(), shownDuties()};
  const std::vector<Told> told = std::exchange(told_, {});
  findings_->balls += ball.isScored();
  std::string account = inWords(ball) + "\n";
  for (const Told& one : told)
    account += fmt::format("{:7.2f}  {:10}{:28} {}{}\n", one.at - ball.released, nameOf(one.by), one.topic, one.words,
                           findings_->judge({one, ball, last, told}));
  for (const Duty& duty : duties | std::views::join) account += findings_->judge(duty, ball, told);
  findings_->listen(told);
  if (!word_.empty() && (word_ == "all" || engine::text::contains(account, word_))) fmt::print("{}\n", account);
}

void Judge::blame(const std::string& what, std::string example) {
  findings_->add(Fault::isFalse, what, std::move(example));
}

bool Judge::report() const {
  const Findings& all = *findings_;
  const auto rate = [&](int times) { return 100.0 * times / std::max(1, all.balls); };
  std::vector<std::pair<std::pair<Fault, std::string>, Findings::Row>> rows(all.rows.begin(), all.rows.end());
  std::ranges::stable_sort(rows, std::greater{}, [](const auto& row) { return row.second.times; });
  for (const auto& [what, row] : rows)
    fmt::print("{:5} times {:15} {}\n      {}\n", row.times, nameOf(what.first), what.second, row.example);

  fmt::print("\n{} balls. Told:", all.balls);
  for (std::size_t i = 0; i < kWays.size(); ++i)
    fmt::print(" {} by {}{}", all.told[i], kWays[i], i + 1 < kWays.size() ? "," : "\n");
  for (std::size_t i = 0; i < kFaults.size(); ++i)
    fmt::print("{:5} {:15} {:6.2f} for each 100 balls\n", all.faults[i], kFaults[i], rate(all.faults[i]));
  printWorn(all.heard);
  for (const auto& [line, times] : all.repeated) fmt::print("{:5} times at two balls in a row: {}\n", times, line);
  return std::ranges::all_of(all.faults, [](int times) { return times == 0; });
}

}  // namespace nets::told

namespace nets {

bool findFalseTelling(ControlType controls, int matches, int overs, const std::string& word, const std::string& kind,
                      int first) {
  using namespace told;
  engine::logPrints = false;
  Judge judge(word);
  for (int i = first; i < first + matches; ++i) {
    Played played(i, overs, controls, kind);
    BallWatch watch(played.name(), [&judge](const Ball& ball, const Ball* last) { judge.ballIsOver(ball, last); });
    Ears ears(
        [&](Told one) {
          if (one.by == By::umpire) watch.signalled(std::stoi(one.topic));
          judge.hear(std::move(one));
        },
        [&watch] { watch.decided(); });
    Boards boards(
        [&](const std::string& what, std::string example) { judge.blame(what, played.name() + ": " + example); });
    Cards cards(
        [&](const std::string& what, std::string example) { judge.blame(what, played.name() + ", " + example); },
        word == "cards");
    auto& frames = Match::mmd->object.add<EachFrame>();
    frames.look = [&, frame = 0]() mutable {
      constexpr int kEvery = 3;  // frames; nobody reads faster
      watch.look();
      ears.look();
      cards.look();
      if (++frame % kEvery != 0) return;
      const Page page;
      ears.read(page);
      boards.read(page);
      cards.read(page);
    };
    constexpr double kLongestBall = 400;  // seconds; a longer pause leads nowhere
    double since = engine::time::real();
    int bowled = 0;
    while (!played.isOver() && engine::time::real() - since < kLongestBall) {
      played.step();
      if (std::exchange(bowled, Match::mmd->ballsBowled()) != Match::mmd->ballsBowled()) since = engine::time::real();
    }
    if (!played.isOver()) judge.blame("a match that leads nowhere", played.name());
    constexpr int kLastWords = 600;  // frames
    engine::runFrames(kLastWords);
    frames.destroy();
    watch.end();
    cards.end();
  }
  return judge.report();
}

}  // namespace nets
