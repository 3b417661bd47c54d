#include "engine/animation/footing.hpp"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

constexpr float kReach = 0.14f;                  // metres that a standing foot may be behind
constexpr float kForgets = 0.25f, kLeap = 0.6f;  // seconds unseen, and metres of a jump, after which feet are reset

vec3 ballOf(const Pose& foot) { return foot.apply({0, -0.05f, 0.14f}); }
vec3 heelOf(const Pose& foot) { return foot.apply({0, -0.07f, -0.05f}); }

}  // namespace

void Footing::hold(Posture& posture, FigurePose& joints, const Feet& wanted, const Pose& model, int movement,
                   double now) {
  if (now != time_) {
    before_ = feet_;
    timeBefore_ = std::exchange(time_, now);
    placeBefore_ = std::exchange(place_, model.position);
    movementBefore_ = std::exchange(movement_, movement);
  }
  movement_ = movement;
  const auto seconds = static_cast<float>(now - timeBefore_);
  const bool goesOn =
      timeBefore_ >= 0 && seconds >= 0 && seconds < kForgets && glm::distance(placeBefore_, model.position) < kLeap;
  const bool begins = goesOn && movement != movementBefore_;
  const float ahead = seconds > 0 ? clamp01(glm::distance(placeBefore_, model.position) / seconds / 0.5f) : 0;
  // Who lies or sits does not stand on his feet.
  const Pose& hips = joints[Joint::hips];
  const float isUp =
      glm::smoothstep(0.3f, 0.5f, hips.position.y) * glm::smoothstep(0.3f, 0.5f, (hips.rotation * kUp).y);

  for (std::size_t i = 0; i < feet_.size(); ++i) {
    const Joint ankle = i == 0 ? Joint::footR : Joint::footL;
    const vec3 ball = ballOf(wanted[i]), heel = heelOf(wanted[i]);
    Foot& foot = feet_[i] = before_[i];
    const bool stood = foot.stands, stoodOnBall = foot.onBall;
    foot.onBall = ball.y < 0.045f;
    foot.stands = isUp > 0.5f && (foot.onBall || heel.y < 0.035f);
    const vec3 was = std::exchange(foot.at, model.apply(foot.onBall ? ball : heel));
    const quat direction = model.rotation * wanted[i].rotation;
    if (!goesOn) {
      foot.offset = vec3(0);
      foot.turned = kNoTurn;
      foot.step = 1;
    }
    const vec3 goal = model.apply(wanted[i].position);
    const auto setOff = [&](vec3 to) {
      foot.from = goal + foot.offset;
      foot.to = to;
      foot.step = 0;
      foot.takes = 0.16f + 0.3f * glm::length(foot.offset - to);
    };

    if (begins) {
      foot.offset = foot.shown - goal;
      foot.turned = foot.turn * glm::conjugate(direction);
      foot.step = 1;
      const bool isInTheAir = foot.offset.y > 0.03f, mayStep = i == 0 || feet_[0].step >= 1;
      if (foot.stands && (isInTheAir || (mayStep && glm::length(foot.offset) > kReach / 2))) setOff(vec3(0));
    }
    float lift = 0;
    const float fades = std::max(0.0f, 1 - 10 * seconds);
    if (foot.step < 1) {
      // Up first, then over, then down.
      foot.step = std::min(1.0f, foot.step + seconds / foot.takes);
      const float over = glm::smoothstep(0.1f, 0.9f, foot.step), up = 2 * foot.step - 1;
      const vec3 way = goal + foot.to - foot.from;
      foot.offset = foot.from + way * over - goal;
      lift = std::min(0.06f, 0.4f * glm::length(way)) * (1 - up * up * up * up);
    } else if (!foot.stands) {
      foot.offset *= fades;
    } else if (goesOn && !begins && stood && stoodOnBall == foot.onBall) {
      foot.offset += vec3(was.x - foot.at.x, 0, was.z - foot.at.z);
      foot.offset.y *= fades;
      const float far = glm::length(foot.offset);
      // The foot comes down ahead of a figure that moves on.
      if (far > kReach && (feet_[1 - i].step >= 1 || far > 2 * kReach))
        setOff(unit(flat(foot.offset)) * (-0.5f * kReach * ahead));
    }
    foot.turned = glm::slerp(kNoTurn, foot.turned, fades);

    if (isUp > 0) {
      const vec3 way = glm::conjugate(model.rotation) * foot.offset / model.scale;
      const quat turn = glm::conjugate(model.rotation) * foot.turned * direction;
      joints[ankle].rotation = glm::slerp(joints[ankle].rotation, turn, isUp);
      bendTo(posture, joints, static_cast<Joint>(static_cast<int>(ankle) - 2),
             glm::mix(joints[ankle].position, wanted[i].position + way + vec3(0, lift, 0), isUp));
    }
    foot.shown = model.apply(joints[ankle].position);
    foot.turn = model.rotation * joints[ankle].rotation;
  }
}

}  // namespace engine
