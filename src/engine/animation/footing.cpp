#include "engine/animation/footing.hpp"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

constexpr float kReach = 0.14f;    // metres that a standing foot may be behind
constexpr float kSame = 0.99999f;  // for two turns, half a degree

vec3 ballOf(const Pose& foot) { return foot.apply({0, -0.05f, 0.14f}); }
vec3 heelOf(const Pose& foot) { return foot.apply({0, -0.07f, -0.05f}); }
float soleHeight(const Pose& foot) { return std::min(ballOf(foot).y - 0.02f, heelOf(foot).y); }

/// How far a foot must be lowered if it hangs still just above the ground, as one does that waits for its turn to step.
float hanging(const Pose& foot, float speed) {
  constexpr float kHighest = 0.1f, kStill = 0.25f;  // metres, and metres a second
  const float height = soleHeight(foot);
  return height < kHighest && speed < kStill ? std::max(0.0f, height) : 0;
}

}  // namespace

void Footing::hold(Posture& posture, FigurePose& joints, Feet wanted, const Pose& model, int movement, double time) {
  if (time != time_) {
    before_ = feet_;
    timeBefore_ = std::exchange(time_, time);
    placeBefore_ = std::exchange(place_, model.position);
    movementBefore_ = movement_;
  }
  movement_ = movement;
  const auto seconds = static_cast<float>(time - timeBefore_);
  const bool goesOn = timeBefore_ >= 0;
  const Pose& hips = joints[Joint::hips];
  const Now now{model,
                seconds,
                goesOn ? glm::distance(placeBefore_, model.position) / seconds : 0,
                goesOn,
                goesOn && movement != movementBefore_,
                glm::smoothstep(0.22f, 0.32f, hips.position.y) * glm::smoothstep(0.2f, 0.4f, (hips.rotation * kUp).y),
                std::max(0.0f, 1 - 10 * seconds)};
  for (std::size_t i = 0; i < feet_.size(); ++i) {
    const Foot& other = feet_[1 - i];
    Foot& foot = feet_[i] = before_[i];
    foot.follow(wanted[i], now);
    if (now.begins || !goesOn) foot.beginMovement(now);
    if (foot.waits && (other.step > 0.5f || now.speed > 1)) foot.beginStep(vec3(0), now);
    const float lift = foot.move(before_[i], other, now);
    foot.turned = glm::slerp(kNoTurn, foot.turned, now.fades);
    show(foot, posture, joints, i == 0 ? Joint::footR : Joint::footL, wanted[i], lift, now);
  }
}

/// Finds out how the movement wants the foot, and puts it down where that leaves it hanging.
void Footing::Foot::follow(Pose& wanted, const Now& now) {
  constexpr float kLowers = 0.3f;  // metres a second
  const vec3 before = std::exchange(ankle, now.model.apply(wanted.position));
  const float hangs = hanging(wanted, now.goesOn ? glm::distance(ankle, before) / std::max(now.seconds, 1e-3f) : 0);
  lowered = now.goesOn ? moveTowards(lowered, hangs, kLowers * now.seconds) : hangs;
  wanted.position.y -= lowered;
  const vec3 ballThere = ballOf(wanted), heelThere = heelOf(wanted);
  onBall = ballThere.y < 0.045f;
  stands = now.isUp > 0.5f && (onBall || heelThere.y < 0.035f);
  ball = now.model.apply(ballThere);
  heel = now.model.apply(heelThere);
  goal = now.model.apply(wanted.position);
  aims = now.model.rotation * wanted.rotation;
}

/// Starts from where the last movement has left the foot.
void Footing::Foot::beginMovement(const Now& now) {
  constexpr float kFarthest = 1.2f;  // metres; beyond that the figure has been placed there
  step = 1;
  waits = false;
  offset = vec3(0);
  turned = kNoTurn;
  if (!now.goesOn || glm::distance(shown, goal) > kFarthest) return;
  offset = shown - goal;
  turned = direction * glm::conjugate(aims);
  waits = isDown && glm::length(flat(offset)) > kReach / 2;
  if (stands && !isDown) beginStep(vec3(0), now);
}

void Footing::Foot::beginStep(vec3 offsetThen, const Now& now) {
  waits = false;
  from = goal + offset;
  to = offsetThen;
  step = 0;
  takes = (0.16f + 0.3f * glm::length(offset - to)) / (1 + 0.2f * now.speed);
}

/// Returns how high a step lifts the foot.
float Footing::Foot::move(const Foot& before, const Foot& other, const Now& now) {
  if (step < 1) return goOnStepping(now);
  if (waits)
    offset = shown - goal;
  else if (!stands)
    offset *= now.fades;
  else if (now.goesOn && !now.begins && before.stands)
    stand(before, other, now);
  return 0;
}

/// Up first, then over, then down.
float Footing::Foot::goOnStepping(const Now& now) {
  step = std::min(1.0f, step + now.seconds / takes);
  const float over = glm::smoothstep(0.1f, 0.9f, step), up = 2 * step - 1;
  const vec3 way = goal + to - from;
  offset = from + way * over - goal;
  return std::min(0.06f, 0.4f * glm::length(way)) * (1 - up * up * up * up);
}

/// Keeps the foot where it is on the ground, until it is too far from where it should be.
void Footing::Foot::stand(const Foot& before, const Foot& other, const Now& now) {
  offset += flat(onBall ? before.ball - ball : before.heel - heel);
  offset.y *= now.fades;
  // It comes down ahead of a figure that moves on.
  const float far = glm::length(offset), ahead = clamp01(2 * now.speed);
  if (far > kReach && (other.step >= 1 || far > 2 * kReach))
    beginStep(unit(flat(offset)) * (-0.5f * kReach * ahead), now);
}

void Footing::show(Foot& foot, Posture& posture, FigurePose& joints, Joint ankle, const Pose& wanted, float lift,
                   const Now& now) {
  const quat back = glm::conjugate(now.model.rotation), turn = back * foot.turned * foot.aims;
  vec3 place = wanted.position + back * foot.offset / now.model.scale + vec3(0, lift, 0);
  // A foot whose toes still point down has to rise more, or they are dragged along.
  if (lift > 0) place.y += std::max(0.0f, lift - soleHeight({place, turn}));
  const vec3 target = glm::mix(joints[ankle].position, place, now.isUp);
  if (glm::distance(target, joints[ankle].position) > 1e-3f ||
      std::abs(glm::dot(turn, joints[ankle].rotation)) < kSame) {
    joints[ankle].rotation = glm::slerp(joints[ankle].rotation, turn, now.isUp);
    bendTo(posture, joints, static_cast<Joint>(static_cast<int>(ankle) - 2), target);
  }
  foot.shown = now.model.apply(joints[ankle].position);
  foot.direction = now.model.rotation * joints[ankle].rotation;
  foot.isDown = now.isUp > 0.5f && soleHeight(joints, ankle) < 0.03f;
}

}  // namespace engine
