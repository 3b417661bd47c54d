#include "engine/animation/physique.hpp"

#include <algorithm>

namespace engine {

std::array<Physique::Girth, kJoints> Physique::girths() const {
  std::array<Girth, kJoints> all{};
  const auto of = [&all](Joint joint) -> Girth& { return all[static_cast<std::size_t>(joint)]; };
  constexpr float kBelly = 0.05f;  // a belly grows to the front
  of(Joint::hips) = {hips, 0, hips, 0};
  of(Joint::spine) = {waist, 0, waist, kBelly * std::max(0.0f, waist)};
  of(Joint::chest) = {chest, 0, chest, 0};
  of(Joint::neck) = {neck, 0, neck, -rest(Joint::neck).position.z * neck};
  for (const int side : {0, 1}) {
    const auto limb = [&](Joint right, Joint left, float more) {
      const Joint joint = side == 0 ? right : left;
      of(joint) = {more, -more * rest(joint).position.x, more, 0};
    };
    limb(Joint::armR, Joint::armL, arms);
    limb(Joint::sleeveR, Joint::sleeveL, 0.5f * arms);  // or his shoulders would look padded
    limb(Joint::forearmR, Joint::forearmL, 0.6f * arms);
    limb(Joint::thighR, Joint::thighL, legs);
    limb(Joint::shinR, Joint::shinL, 0.7f * legs);
    of(side == 0 ? Joint::collarR : Joint::collarL) = {shoulders, 0, 0.5f * (chest + arms), 0};
    // The cloth under an arm lies on the chest. Its joint has gone half of the way with the shoulder already.
    const float half = 0.5f * (side == 0 ? shoulderOut() : -shoulderOut());
    of(side == 0 ? Joint::underarmR : Joint::underarmL) = {chest, -half, chest, 0};
  }
  return all;
}

}  // namespace engine
