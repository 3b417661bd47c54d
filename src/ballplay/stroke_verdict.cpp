#include "ballplay/stroke_verdict.hpp"

#include <algorithm>
#include <cctype>

#include "ballplay/ball_information_holder.hpp"
#include "ballplay/bowler_manager.hpp"
#include "ballplay/shot_selector.hpp"
#include "ballplay/shot_system_lib.hpp"
#include "engine/time.hpp"
#include "engine/ui/theme.hpp"
#include "match/ball_char.hpp"
#include "match/in_play.hpp"
#include "match/innings.hpp"
#include "match/std_positions.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"

using namespace Kova::Core::BattingSystem;
using Verdict = StrokeVerdict::Verdict;
using Tone = StrokeVerdict::Tone;

engine::Ref<StrokeVerdict> StrokeVerdict::instance;

namespace {

constexpr float kShownFor = 2;
// Timing values from which a stroke is called so.
constexpr float kPerfect = 1.2f, kGood = 0.9f;

/// Strokes that a commentator calls otherwise than the rules do.
constexpr std::pair<std::string_view, std::string_view> kCalled[]{
    {"StraightDefensiveShot", "Forward Defence"},
    {"BackfootDefensiveShot", "Backfoot Defence"},
    {"DriveShot", "Lofted Drive"},
    {"StraightDriveOnShot", "Straight Drive"},
    {"OnDriveOnShot", "On Drive"},
    {"CoverDriveClassic", "Cover Drive"},
    {"CoverDriveOffShot", "Off Drive"},
    {"CoverDriveOuter", "Inside-out Drive"},
    {"BackfootPullPunchShot", "Short-arm Pull"},
    {"PullBack", "Pull"},
    {"PullFlatShot", "Flat Pull"},
    {"HookShot2", "Hook"},
    {"ReverseShot", "Switch Hit"},
    {"ReverseShotSlower", "Reverse Dab"},
    {"Unorthodox", "Slap"},
};

/// "Late Cut" of "LateCutShot".
std::string titleOf(std::string_view name) {
  for (const auto& [known, called] : kCalled)
    if (known == name) return std::string(called);
  if (name.ends_with("Shot")) name.remove_suffix(4);
  std::string title;
  for (const char letter : name) {
    if (std::isupper(letter) && !title.empty()) title += ' ';
    title += letter;
  }
  return title;
}

/// In metres of the ball's way; below 0 where he was early.
float lateness() { return ball().ballPositionWhenSwiped.z - ball().idealZ; }

Verdict ofHit() {
  const std::string stroke = titleOf(ball().ballchar->selectedShotName);
  const float timing = ball().timingAt(ball().ballPositionWhenSwiped.z);
  if (timing >= kPerfect) return {"Perfect", stroke, Tone::good};
  if (timing >= kGood) return {"Well timed", stroke, Tone::good};
  return {lateness() < 0 ? "Early" : "Late", ball().Snick ? stroke + ", off the edge" : stroke, Tone::fair};
}

Verdict ofBadTiming() {
  if (lateness() < 0) return {"Too early", "Wait until the ring has closed"};
  return {"Too late", "Play as the ring closes"};
}

/// Whether any stroke in the direction that he asked for reaches as far across as the ball came.
bool isLineReached(const ShotCalculationInputs& in) {
  return std::ranges::any_of(ShotSystemLib::instance->allShots, [&in](const ShotBase* shot) {
    const ShotBase::Window window = shot->windowFor(in);
    return shot->DotProductDirection(in.playerSwipeDirection, in.isBatsmanRightHanded) >=
               shot->ShotSelectionMagnitude &&
           std::abs(in.ballPosAtBattingCreaseZ.x - window.middle.x) < window.width / 2;
  });
}

const char* adviceOnLine(float ballX, float aimX) {
  constexpr float kNearStumps = 0.3f, kToThatSide = 0.6f;
  if (std::abs(ballX) < kNearStumps) return "It came at the stumps: aim at the bowler";
  if (aimX * std::copysign(1.0f, ballX) > kToThatSide) return "Step across to reach it";
  return ballX < 0 ? "It passed on the left: play it that way" : "It passed on the right: play it that way";
}

Verdict ofBallOutOfReach(const ShotCalculationInputs& in) {
  constexpr float kWaist = 0.65f, kChest = 1.2f;
  const engine::vec3 passed = in.ballPosAtBattingCreaseZ;
  if (isLineReached(in)) {
    if (passed.y > kWaist && in.footType == SHOT_FOOT::FRONT) return {"Wrong foot", "Go back unless it is full"};
    if (passed.y < kWaist && in.footType == SHOT_FOOT::BACK) return {"Wrong foot", "Come forward to a full ball"};
    if (passed.y > kChest) return {"Too high", "It rose to your chest: aim square of the wicket"};
  }
  return {"Wrong line", adviceOnLine(passed.x, in.playerSwipeDirection.x)};
}

}  // namespace

void StrokeVerdict::noteInputBeforeRelease() {
  constexpr float kMeantForThisBall = 0.5f;  // seconds before the release
  const auto left = BowlerManager::bm->timeToRelease();
  if (left && *left < kMeantForThisBall) wasTooSoon = true;
}

void StrokeVerdict::lateUpdate() {
  if (!Innings::instance) return;
  const auto state = Innings::instance->inningStates();
  shownFor = state == InningStates::bowlerRuning ? 0 : shownFor - engine::time::delta();
  if (shownFor <= 0 || CutSceneManager::csm->activeCutScene) card.hide();

  const bool isComing = state == InningStates::ballDelivered && !ball().isBallHitOnBatsmanBody &&
                        ball().position().z < places().battingWicket.position().z;
  if (isComing && userBats() && shownFor <= 0) awaited = ball().ballchar;
  if (isComing || !awaited) return;
  last = judge();
  hits += awaited->isStruckByBat;
  show();
  awaited = nullptr;
  wasTooSoon = false;
}

Verdict StrokeVerdict::judge() const {
  if (awaited->isStruckByBat) return ofHit();
  if (!awaited->userSwipeAccepted && wasTooSoon) return {"Too early", "The ball was still in his hand"};
  if (!awaited->userSwipeAccepted) return {"No stroke", "Play as the ring closes", Tone::fair};
  const ShotSelector& selector = *ShotSelector::ss;
  const bool reaches = selector.maxScoreShot && selector.maxScoreShot->couldBeHit;
  return reaches || !ball().isBallSwipedInAllowedRange() ? ofBadTiming() : ofBallOutOfReach(selector.inputs);
}

void StrokeVerdict::show() {
  constexpr float kEndOfScale = 5;  // metres early or late
  headline.text = last.headline;
  headline.colour = engine::ui::colour(last.tone == Tone::good ? "green" : last.tone == Tone::fair ? "gold" : "red");
  detail.text = last.detail;
  scale.setShown(awaited->userSwipeAccepted || wasTooSoon);
  needle.anchor.x = awaited->userSwipeAccepted ? engine::inverseLerp(-kEndOfScale, kEndOfScale, lateness()) : 0;
  card.show();
  shownFor = kShownFor;
}

ENGINE_COMPONENT(StrokeVerdict)
