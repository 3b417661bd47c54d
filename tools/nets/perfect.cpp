// Shows what comes of strokes that are played at the best moment. A player expects much of them.

#include <fmt/format.h>

#include <map>

#include "ballplay/ball/ball_information_holder.hpp"
#include "ballplay/batting/stroke_verdict.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "match/in_play.hpp"
#include "nets.hpp"

namespace nets {

using Kova::Core::BattingSystem::SHOT_TYPE;

namespace {

struct Outcomes {
  int balls = 0, runs = 0, fours = 0, sixes = 0, nearby = 0, deep = 0, otherwise = 0;
};

void printOutcomes(const std::string& name, const Outcomes& sum) {
  const auto in100 = [&sum](int count) { return 100 * static_cast<float>(count) / static_cast<float>(sum.balls); };
  fmt::print("{:28}{:6}{:8.0f}{:7.0f}{:7.0f}{:17.1f}{:7.1f}{:12.1f}\n", name, sum.balls, in100(sum.runs),
             in100(sum.fours), in100(sum.sixes), in100(sum.nearby), in100(sum.deep), in100(sum.otherwise));
}

}  // namespace

bool playPerfectly(ControlType controls, const std::string& difficulty, int balls, const std::string& mode) {
  constexpr float kRing = 38;  // metres from the middle
  constexpr int kStep = 20;    // degrees
  engine::logPrints = false;
  engine::preferences::set("keepItEasyForFirstMatch", 2);  // otherwise the game would be easier, as for a first match
  fmt::print("{:28}{:>6}{:>8}{:>7}{:>7}{:>17}{:>7}{:>12}\n", difficulty + ", in 100 balls", "balls", "runs", "fours",
             "sixes", "caught in ring", "deep", "other outs");
  for (const SHOT_TYPE kind : {SHOT_TYPE::DRIVE, SHOT_TYPE::LOFT}) {
    if (kind == SHOT_TYPE::LOFT && controls == ControlType::CLASSIC) continue;  // these controls have no loft
    Practice practice(controls, difficulty, mode);
    std::map<std::string, Outcomes> strokes;
    Outcomes all;
    for (int i = 0; i < balls; ++i) {
      const auto way = pullTowards(static_cast<float>(i * 7 * kStep % 360 - 180));
      practice.nextBall();
      const Delivery delivery =
          playBall(0, [&] { makeStroke(controls, kind, way); }, [&] { prepareStroke(controls, kind, way); });
      const bool isPerfect =
          delivery->isStruckByBat && ball().timingAt(ball().ballPositionWhenSwiped.z) >= StrokeVerdict::kPerfect;
      practice.nextBall();  // until the ball has been scored
      if (!isPerfect) continue;
      for (Outcomes* const sum : {&all, &strokes[delivery->selectedShotName]}) {
        const bool isCaught = delivery->isWicket && delivery->outType == Kova::Core::Common::OUT_TYPE::CATCH;
        const bool isNear = glm::length(delivery->fieldedAt) < kRing;
        ++sum->balls;
        sum->runs += delivery->getBatsmanScore();
        sum->fours += delivery->reachedBoundary && delivery->hasBounced;
        sum->sixes += delivery->reachedBoundary && !delivery->hasBounced;
        sum->nearby += isCaught && isNear;
        sum->deep += isCaught && !isNear;
        sum->otherwise += delivery->isWicket && !isCaught;
      }
    }
    for (const auto& [name, sum] : strokes) printOutcomes(name, sum);
    printOutcomes(kind == SHOT_TYPE::LOFT ? "all lofts" : "all drives", all);
    std::fflush(stdout);
  }
  return true;
}

}  // namespace nets
