// Tests whether skill pays. Hands of different skill play the same strokes, and the better one should score more and
// lose fewer wickets for his runs, whatever the stroke.

#include <fmt/format.h>

#include <array>

#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "nets.hpp"

namespace nets {

using Kova::Core::BattingSystem::SHOT_TYPE;

namespace {

struct Hand {
  const char* name;
  float error;  // in seconds: two thirds of his strokes are nearer to the best moment
};
constexpr std::array<Hand, 3> kHands{{{"good", 0.025f}, {"middling", 0.05f}, {"new", 0.1f}}};

/// In degrees, as `pullTowards` takes them. Neighbours are far apart: a batsman who goes on hitting the same way hits
/// less hard, and the captain moves a man there.
constexpr std::array<float, 9> kDirections{0, 90, -45, 15, -90, 45, -15, 140, -140};
constexpr std::size_t kWays = kDirections.size() + 1;  // the last is the widest gap

struct Sum {
  int sixes = 0, runs = 0, outs = 0;
};

/// Plays into one direction after the other, each as often as `balls` says.
std::array<Sum, kWays> play(Practice&& practice, ControlType controls, SHOT_TYPE kind, const Hand& hand, int balls) {
  engine::Random random(1);
  std::array<Sum, kWays> sums;
  for (std::size_t i = 0; i < kWays * static_cast<std::size_t>(balls); ++i) {
    const std::size_t at = i % kWays;
    const auto way = [&] {
      return at < kDirections.size() ? pullTowards(kDirections.at(at)) : kPull * wayIntoGap(kind == SHOT_TYPE::LOFT);
    };
    practice.nextBall();
    const Delivery delivery = playBall(
        drawError(random) * hand.error / 0.1f, [&] { makeStroke(controls, kind, way()); },
        [&] { prepareStroke(controls, kind, way()); });
    practice.nextBall();  // until the ball has been scored
    sums.at(at).sixes += delivery->reachedBoundary && !delivery->hasBounced;
    sums.at(at).runs += delivery->getBatsmanScore();
    sums.at(at).outs += delivery->isWicket;
  }
  return sums;
}

}  // namespace

bool playSkills(ControlType controls, const std::string& difficulty, int balls, const std::string& mode) {
  engine::logPrints = false;
  engine::preferences::set("keepItEasyForFirstMatch", 2);  // otherwise the game would be easier, as for a first match
  fmt::print("{:20}", difficulty);
  for (const Hand& hand : kHands) fmt::print("{:>17}", hand.name);
  fmt::print("   sixes / runs / outs in 100 balls\n");
  for (const SHOT_TYPE kind : {SHOT_TYPE::LOFT, SHOT_TYPE::DRIVE}) {
    if (kind == SHOT_TYPE::LOFT && controls == ControlType::CLASSIC) continue;  // these controls have no loft
    std::array<std::array<Sum, kWays>, kHands.size()> sums;
    for (std::size_t i = 0; i < kHands.size(); ++i)
      sums.at(i) = play(Practice(controls, difficulty, mode), controls, kind, kHands.at(i), balls);
    for (std::size_t way = 0; way < kWays; ++way) {
      const std::string where = way < kDirections.size() ? fmt::format("{}", kDirections.at(way)) : "into a gap";
      fmt::print("{:20}", (kind == SHOT_TYPE::LOFT ? "loft " : "drive ") + where);
      for (const auto& hand : sums) {
        const auto in100 = [balls](int count) { return 100 * static_cast<float>(count) / static_cast<float>(balls); };
        const Sum& sum = hand.at(way);
        fmt::print("{:5.0f} /{:4.0f} /{:4.1f}", in100(sum.sixes), in100(sum.runs), in100(sum.outs));
      }
      fmt::print("\n");
    }
    std::fflush(stdout);
  }
  return true;
}

}  // namespace nets
