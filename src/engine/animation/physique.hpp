#pragma once

#include <array>

#include "engine/animation/skeleton.hpp"

namespace engine {

/// How a man is built. Only pictures show it: for rules all men have the same skeleton, and his hands are where those
/// of any other man would be. Clothes and gear fit him, because they widen with the body below them.
struct Physique {
  /// How large he is, against the size in which rules have him.
  vec3 size{1};
  /// How much wider and deeper a part is than usual, as a share: 0.1 is a tenth more.
  float neck = 0, shoulders = 0, chest = 0, waist = 0, hips = 0, arms = 0, legs = 0;
  /// How much lower the head sits on its neck, in metres.
  float sunk = 0;
  /// How much larger his head is for his size, as a share. It grows from its lower end, which stays on the neck.
  float head = 0;

  /// How far each shoulder lies out from where the skeleton has it, in metres.
  float shoulderOut() const { return shoulders * rest(Joint::armR).position.x; }

  /// How the mesh around a joint is widened before the joint moves it. In the resting pose all limbs hang straight
  /// down, so that they widen about upright lines: x grows by `wider * x + right`, and z by `deeper * z + ahead`.
  struct Girth {
    float wider = 0, right = 0, deeper = 0, ahead = 0;
  };
  std::array<Girth, kJoints> girths() const;
  /// Where a point of the head lies in his own. The shader does the same with all that is above the collar.
  vec3 inHead(vec3 atRest) const {
    constexpr vec3 kLowerEnd{0, 1.55f, 0};
    return atRest + (atRest - kLowerEnd) * head;
  }
};

}  // namespace engine
