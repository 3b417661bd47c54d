#include "multiplayer/match_records.hpp"

#include <cmath>

#include "match/in_play.hpp"
#include "match/std_positions.hpp"

using engine::vec3;
using namespace Kova::Core::BattingSystem;
using namespace Kova::Core::BowlingSystem;

namespace Kova::Multiplayer {

namespace {

constexpr float kNoShot = 999;

std::array<float, 3> floats(vec3 v) { return {v.x, v.y, v.z}; }
vec3 vectorOf(const std::array<float, 3>& v) { return {v[0], v[1], v[2]}; }

bool isWithin(int value, int last) { return value >= 0 && value <= last; }

bool isPossible(const MpShotData& shot) {
  constexpr float kFastest = 60, kReach = 10;
  const float speed = glm::length(vectorOf(shot.forceVelocityChange));
  const float fromStumps = glm::distance(vectorOf(shot.startPosition), places().battingWicket.position());
  return speed > 0 && speed < kFastest && fromStumps < kReach && std::isfinite(shot.curveOut);
}

}  // namespace

MpShotData recordOf(const Stroke& stroke) {
  return {.shotTime = stroke.shot.empty() ? kNoShot : stroke.chosenAt,
          .selectedShot = {.shotname = stroke.shot,
                           .couldHitPerfectFrame = stroke.couldHitPerfectFrame,
                           .couldBeHit = stroke.couldBeHit,
                           .currentElevation = stroke.elevation,
                           .meetingPoint = floats(stroke.meetingPoint),
                           .impactIndex = static_cast<float>(stroke.impactIndex),
                           .xblendFactor = stroke.xBlendFactor,
                           .yblendFactor = stroke.yBlendFactor,
                           .maxScoreShot = stroke.score},
          .direction = floats(stroke.swipe),
          .shotType = static_cast<int>(stroke.type),
          .shotFoot = static_cast<int>(stroke.foot),
          .startPosition = floats(stroke.start),
          .forceVelocityChange = floats(stroke.velocity),
          .ballPositionWhenSwipedz = stroke.swipedAt,
          .curveOut = stroke.timing,
          .HitBody = stroke.hitsBody,
          .snick = stroke.isSnick};
}

std::optional<Stroke> strokeFrom(const std::string& text) {
  MpShotData record;
  if (!engine::json::read(record, text)) return std::nullopt;
  const ShotBaseSerial& shot = record.selectedShot;
  if (!isWithin(record.shotType, 3) || !isWithin(record.shotFoot, 2) || !std::isfinite(record.shotTime))
    return std::nullopt;
  Stroke stroke{.shot = shot.shotname,
                .couldHitPerfectFrame = shot.couldHitPerfectFrame,
                .couldBeHit = shot.couldBeHit,
                .elevation = shot.currentElevation,
                .meetingPoint = vectorOf(shot.meetingPoint),
                .impactIndex = static_cast<int>(shot.impactIndex),
                .xBlendFactor = shot.xblendFactor,
                .yBlendFactor = shot.yblendFactor,
                .score = shot.maxScoreShot,
                .swipe = vectorOf(record.direction),
                .type = static_cast<SHOT_TYPE>(record.shotType),
                .foot = static_cast<SHOT_FOOT>(record.shotFoot),
                .chosenAt = record.shotTime,
                .swipedAt = record.ballPositionWhenSwipedz,
                .hitsBody = record.HitBody};
  if (!isPossible(record)) return stroke;
  stroke.start = vectorOf(record.startPosition);
  stroke.velocity = vectorOf(record.forceVelocityChange);
  stroke.timing = record.curveOut;
  stroke.isSnick = record.snick;
  return stroke;
}

BallDeliveryOutComeSerial recordOf(const BallDeliveryOutcome& delivery) {
  return {floats(delivery.bouncePosition),
          delivery.ballSpeed,
          delivery.deviation,
          delivery.ballTypeSelected,
          static_cast<int>(delivery.selectedDelivery),
          static_cast<int>(delivery.pitchLength),
          delivery.isNoBall};
}

std::optional<BallDeliveryOutcome> deliveryFrom(const std::string& text) {
  MpBallData record;
  if (!engine::json::read(record, text)) return std::nullopt;
  const BallDeliveryOutComeSerial& bdo = record.bdo;
  const auto& [x, y, z] = bdo.bouncePosition;
  const bool isOnPitch = std::abs(x) <= 2 && std::abs(y) <= 0.5f && z >= 0 && z <= 12;
  const bool isSound = isOnPitch && bdo.ballSpeed >= 10 && bdo.ballSpeed <= 200 && std::abs(bdo.deviation) <= 30 &&
                       isWithin(bdo.selectedDelivery, Core::Common::kBallDeliveries - 1) &&
                       isWithin(bdo.pitchLength, 4);
  if (!isSound) return std::nullopt;
  return BallDeliveryOutcome{{x, y, z},
                             bdo.ballSpeed,
                             bdo.deviation,
                             bdo.ballTypeSelected,
                             static_cast<Core::Common::BallDelivery>(bdo.selectedDelivery),
                             static_cast<PitchLength>(bdo.pitchLength),
                             bdo.isNoBall};
}

}  // namespace Kova::Multiplayer
