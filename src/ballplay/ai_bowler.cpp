#include "ballplay/ai_bowler.hpp"

#include <algorithm>
#include <numeric>

#include "ballplay/ball_path.hpp"
#include "core/my_debug.hpp"
#include "engine/random.hpp"
#include "match/ball_char.hpp"
#include "teams/player_info.hpp"

namespace Kova::Core::BowlingSystem {

using Common::BallDelivery;
using Common::BowlingAbility;
using engine::flat;
using engine::matchRandom;
using engine::vec3;

namespace {

// From the wide marker on the off side (0) to the one on the leg side (1).
constexpr Band kOff1{0, 0.166f}, kOff2{0.166f, 0.332f}, kMid1{0.332f, 0.448f}, kMid2{0.448f, 0.616f},
    kLeg1{0.616f, 0.75f};

struct Length {
  Band band;  // from the release (0) to the point that is aimed at (1)
  const char* name;
};
constexpr std::array<Length, 5> kLengths{{
    {{0.9f, 1}, "York"},
    {{0.7f, 0.9f}, "Full"},
    {{0.6f, 0.7f}, "Good"},
    {{0.5f, 0.6f}, "Short"},
    {{0.48f, 0.5f}, "Very Short"},
}};
const Length& lengthOf(PitchLength length) { return kLengths.at(static_cast<std::size_t>(length)); }

bool contains(const std::vector<PitchLength>& lengths, PitchLength length) {
  return std::ranges::find(lengths, length) != lengths.end();
}
float drawTurn(const BowlingAbility& bowler) {
  return matchRandom().range(bowler.minTurn * kMostTurn, bowler.maxTurn * kMostTurn);
}

}  // namespace

void AI::Init(const AIBallsDistribution& ballDistribution) {
  consistency = 0.2f;
  aiBallsDistribution = ballDistribution;
  CreateCasesForDynamicSwitchCase();
}

void AI::CreateCasesForDynamicSwitchCase() {
  const std::array bands{kOff1, kOff2, kMid1, kMid2, kLeg1};
  for (std::size_t i = 0; i < lines.size(); ++i) lines[i] = {0, [this, band = bands[i]] { line = band; }};
  for (std::size_t i = 0; i < lengths.size(); ++i)
    lengths[i] = {0, [this, length = static_cast<PitchLength>(i)] { bowl(length); }};
}

void AI::ChangeCasesForDynamicSwitchCase(const BowlingAbility* currentBowler) {
  if (!lines.front().case_execute) CreateCasesForDynamicSwitchCase();
  const auto take = [](std::array<Case, 5>& cases, const std::array<float, 5>& percents) {
    for (std::size_t i = 0; i < cases.size(); ++i) cases[i].percent = percents[i];
  };
  if (currentBowler && currentBowler->playerPitching) {
    const auto& p = *currentBowler->playerPitching;
    take(lines, {p.off1PitchingChance, p.off2PitchingChance, p.mid1PitchingChance, p.mid2PitchingChance,
                 p.leg1PitchingChance});
    take(lengths, {p.yorkPitchingChance, p.fullPitchingChance, p.goodPitchingChance, p.shortPitchingChance,
                   p.veryShortPitchingChance});
  } else {
    const auto& p = aiBallsDistribution;
    take(lines, {p.AI_chance_Off1, p.AI_chance_Off2, p.AI_chance_Mid1, p.AI_chance_Mid2, p.AI_chance_Leg1});
    take(lengths, {p.AI_chance_York, p.AI_chance_Full, p.AI_chance_Good, p.AI_chance_Short, p.AI_chance_VShort});
  }
}

const BallDeliveryOutcome& AI::GetNextball(const BallDeliveryInputs& inputs,
                                           std::shared_ptr<const Common::BallChar> previous) {
  lastBall = std::move(previous);
  given = inputs;
  given.bowledFrom.y = 0;
  chosen.deviation = 0;
  chosen.bouncePosition = vec3(0);
  chosen.ballSpeed = 0;
  chosen.ballTypeSelected.clear();

  if (given.isFTUE) {
    GenerateShortForFTUE();
  } else if (given.isAIDisabled) {
    bowl(PitchLength::Short);
  } else {
    ChoiceRandom(lines);
    ChoiceRandom(lengths);
  }
  return chosen;
}

void AI::ChoiceRandom(std::span<const Case> items) {
  std::vector<const Case*> sorted;
  for (const Case& item : items) sorted.push_back(&item);
  std::ranges::sort(sorted, std::greater{}, &Case::percent);
  std::vector<float> probability;
  for (const Case* item : sorted) probability.push_back(item->Percent());
  sorted[static_cast<std::size_t>(GetRandom(probability))]->Execute();
}

int AI::GetRandom(const std::vector<float>& probability) {
  const float sum = std::accumulate(probability.begin(), probability.end(), 0.0f);
  if (sum > 1.1f) MyDebug::logError("Overall probability is greater than 1");
  float drawn = matchRandom().value() * sum;
  for (std::size_t i = 0; i < probability.size(); ++i) {
    if (drawn <= probability[i]) return static_cast<int>(i);
    drawn -= probability[i];
  }
  return static_cast<int>(probability.size()) - 1;
}

void AI::bowl(PitchLength length) {
  if (given.isBowlingV2) return GenerateV2(length);
  switch (length) {
    case PitchLength::Yorker:
      return GenerateYorkV1();
    case PitchLength::Full:
      return GenerateFullV1();
    case PitchLength::Good:
      return GenerateGoodV1();
    case PitchLength::Short:
    case PitchLength::VeryShort:
      return GenerateShortV1();
  }
}

vec3 AI::aim() const {
  const float share = engine::clamp01(matchRandom().range(line.min, line.max));
  return given.wideBoundary + (given.legWideBoundary - given.wideBoundary) * share;
}

vec3 AI::bounceTowards(vec3 aimedAt, PitchLength length) const {
  const Band band = lengthOf(length).band;
  return flat(given.bowledFrom +
              (aimedAt - given.bowledFrom) * engine::clamp01(matchRandom().range(band.min, band.max)));
}

// The joystick controls: a kind of ball that suits the length.

void AI::GenerateV2(PitchLength length) {
  chosen.ballTypeSelected = lengthOf(length).name;
  chosen.pitchLength = length;
  chosen.bouncePosition = bounceTowards(aim(), length);
  BallInputs& ball = GetSelectedBallDelivery(given.availableDeliveryType, length);
  chosen.selectedDelivery = ball.delivery;
  chosen.deviation = GetTurnOrSwing(ball, *given.currentBowler);
  chosen.ballSpeed = matchRandom().range(given.minSpeed, given.maxSpeed);
}

BallInputs& AI::GetSelectedBallDelivery(const std::vector<BallDelivery>& allDeliveryType, PitchLength pitchLength) {
  auto& table = BallPathV2::ballDeliveries;
  std::vector<BallInputs*> known, best, rare;
  for (const BallDelivery delivery : allDeliveryType) {
    const auto found = table.find(delivery);
    if (found == table.end()) continue;
    known.push_back(&found->second);
    if (contains(found->second.bestLengths, pitchLength)) best.push_back(&found->second);
    if (contains(found->second.rareLength, pitchLength)) rare.push_back(&found->second);
  }
  BallInputs* chosen = best.empty() ? nullptr : matchRandom().pick(best);
  const bool surprise = matchRandom().value() < 0.05f;
  if (!rare.empty() && (surprise || !chosen)) chosen = matchRandom().pick(rare);
  if (!chosen) chosen = known.empty() ? &table[BallDelivery::STR] : known.front();
  return *chosen;
}

float AI::GetTurnOrSwing(BallInputs& ball, const BowlingAbility& ba) {
  if (!Common::BowlingHelper::IsSwingball(ball.delivery))
    return std::clamp(matchRandom().range(ball.minTurn, ball.maxTurn) * ba.turn / 100, ball.minTurn, ball.maxTurn);

  const float in = ba.inSwing / 100;
  const float out = ba.outSwing / 100;
  const auto draw = [&ball] { return matchRandom().range(ball.minAirHorizontalSwing, ball.maxAirHorizontalSwing); };
  float swing = draw();
  if (ball.delivery == BallDelivery::IS) {
    swing *= in * in;
  } else if (ball.delivery == BallDelivery::OS) {
    swing *= in * out;
  } else {
    // Reverse swing goes either way. The path reads this row when the ball is let go.
    const BallInputs& like =
        BallPathV2::ballDeliveries[matchRandom().value() > 0.5f ? BallDelivery::OS : BallDelivery::IS];
    ball.minAirHorizontalSwing = like.minAirHorizontalSwing;
    ball.maxAirHorizontalSwing = like.maxAirHorizontalSwing;
    ball.turnSide = like.turnSide;
    swing = draw() * out;
  }
  return std::clamp(swing, ball.minAirHorizontalSwing, ball.maxAirHorizontalSwing);
}

// The swipe controls: bounce, turn and speed alone.

void AI::GenerateYorkV1() {
  chosen.ballTypeSelected = "York";
  chosen.bouncePosition = bounceTowards(aim(), PitchLength::Yorker);
  chosen.deviation = drawTurn(*given.currentBowler);
  chosen.ballSpeed = SpeedSelector(given.minSpeed, given.maxSpeed);
}

void AI::GenerateShortV1() {
  chosen.ballTypeSelected = "Short";
  chosen.bouncePosition = bounceTowards(aim(), PitchLength::Short);
  const float turn = drawTurn(*given.currentBowler);
  chosen.deviation = turn * (std::abs(turn) + 2) / 35;
  chosen.ballSpeed = matchRandom().range(given.minSpeed, given.maxSpeed);
}

float AI::pitchFactor() const {
  return given.currentBowler->isSpinBowler ? given.pitchSpinFactor : given.pitchSwingFactor;
}

void AI::GenerateFullV1() {
  chosen.ballTypeSelected = "Full";
  const vec3 target = aim();
  chosen.bouncePosition = bounceTowards(target, PitchLength::Full);
  chosen.ballSpeed = SpeedSelector(given.minSpeed, given.maxSpeed);
  const float turn =
      engine::signedAngle(flat(chosen.bouncePosition - given.bowledFrom), flat(target - chosen.bouncePosition));
  chosen.deviation = BallPath::angleToSpinSwing(turn) / pitchFactor();
}

void AI::GenerateGoodV1() {
  chosen.ballTypeSelected = "Good";
  const vec3 target = aim();
  chosen.deviation = drawTurn(*given.currentBowler);
  const engine::quat turn = BallPath::spinSwingToRotation(pitchFactor() * chosen.deviation);
  const float turned = engine::signedAngle(engine::kForward, turn * engine::kForward);
  const vec3 straight = bounceTowards(target, PitchLength::Good) - given.bowledFrom;

  // Release, bounce and target are a triangle: aimed aside by the angle at the release, the ball turns onto the target.
  const float t = std::abs(turned);
  const float atTarget = glm::degrees(
      std::asin(std::sin(glm::radians(180 - t)) * glm::length(straight) / glm::length(target - given.bowledFrom)));
  const float aside = turned > 0 ? atTarget - t : t - atTarget;
  chosen.bouncePosition = given.bowledFrom + engine::euler({0, aside, 0}) * straight;
  chosen.ballSpeed = SpeedSelector(given.minSpeed, given.maxSpeed);
}

float AI::SpeedSelector(float minSpeed, float maxSpeed) const {
  // Two balls in three have the middle speed, the others spread to both ends.
  const float offset = (maxSpeed - minSpeed) / 2 * std::max(0.0f, 3 * matchRandom().value() - 2);
  float speed = (minSpeed + maxSpeed) / 2 + (matchRandom().range(0, 2) == 1 ? offset : -offset);
  if (lastBall) speed = engine::lerp(speed, lastBall->speed, consistency);
  return std::clamp(speed, minSpeed, maxSpeed);
}

void AI::GenerateShortForFTUE() {
  chosen.ballTypeSelected = "Short";
  chosen.ballSpeed = 30;
  switch (given.currenOverBallsCount) {
    case 0:
      chosen.bouncePosition = {given.isBatsmanRightHanded ? -0.4f : 0.15f, 0, 4.5f};
      break;
    case 1:
      chosen.bouncePosition = {0, 0, 4.5f};
      chosen.deviation = -0.4f;
      break;
    default:
      chosen.bouncePosition = {-0.2f, 0, 4.5f};
  }
}

}  // namespace Kova::Core::BowlingSystem
