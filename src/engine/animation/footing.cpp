#include "engine/animation/footing.hpp"

#include <algorithm>
#include <utility>

namespace engine {

void Footing::hold(Posture& posture, FigurePose& joints, const Pose& model, double now) {
  constexpr float kReach = 0.14f, kStep = 0.2f, kLift = 0.05f;
  constexpr float kForgets = 0.25f, kLeap = 0.6f;  // seconds unseen, and metres of a jump, after which feet are reset
  if (now != time_) {
    before_ = feet_;
    timeBefore_ = std::exchange(time_, now);
    placeBefore_ = std::exchange(place_, model.position);
  }
  const auto seconds = static_cast<float>(now - timeBefore_);
  const Pose& hips = joints[Joint::hips];
  const bool isUpright = hips.position.y > 0.45f && hips.apply({0, 1, 0}).y - hips.position.y > 0.4f;
  const bool goesOn = isUpright && timeBefore_ >= 0 && seconds >= 0 && seconds < kForgets &&
                      glm::distance(placeBefore_, model.position) < kLeap;

  for (std::size_t i = 0; i < feet_.size(); ++i) {
    const Joint ankle = i == 0 ? Joint::footR : Joint::footL, toes = static_cast<Joint>(static_cast<int>(ankle) + 1);
    const vec3 ball = joints[toes].position, heel = joints[ankle].apply({0, -0.07f, -0.05f});
    Foot& foot = feet_[i] = before_[i];
    const bool stood = foot.stands, stoodOnBall = foot.onBall;
    foot.onBall = ball.y < 0.045f;
    foot.stands = foot.onBall || heel.y < 0.035f;
    const vec3 was = std::exchange(foot.at, model.apply(foot.onBall ? ball : heel));
    if (!goesOn) {
      foot.offset = vec3(0);
      foot.step = 1;
    }

    float lift = 0;
    if (foot.step < 1) {
      foot.step = std::min(1.0f, foot.step + seconds / kStep);
      // The foot comes down ahead of the figure, which moves on.
      const vec3 goal = unit(foot.from) * (-0.5f * kReach);
      foot.offset = glm::mix(foot.from, goal, foot.step * foot.step * (3 - 2 * foot.step));
      lift = kLift * 4 * foot.step * (1 - foot.step);
    } else if (!foot.stands) {
      foot.offset *= std::max(0.0f, 1 - 10 * seconds);
    } else if (goesOn && stood && stoodOnBall == foot.onBall) {
      foot.offset += vec3(was.x - foot.at.x, 0, was.z - foot.at.z);
      const float far = glm::length(foot.offset);
      if (far > kReach && (feet_[1 - i].step >= 1 || far > 2 * kReach)) {
        foot.from = foot.offset;
        foot.step = 0;
      }
    }

    if (glm::length(foot.offset) + lift < 1e-3f) continue;
    const vec3 way = glm::conjugate(model.rotation) * foot.offset / model.scale;
    bendTo(posture, joints, static_cast<Joint>(static_cast<int>(ankle) - 2),
           joints[ankle].position + vec3(way.x, lift, way.z));
  }
}

}  // namespace engine
