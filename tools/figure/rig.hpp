#pragma once

#include <functional>

#include "clay.hpp"
#include "engine/animation/skeleton.hpp"

using engine::Joint;

/// The pose in which figures are modelled: arms and legs apart, half way between the ends of their movement, so that
/// they bend well to both.
namespace rig {

using clay::Mesh;
using clay::vec2;
using clay::vec3;

/// A joint's place in that pose.
vec3 place(Joint joint);
/// A point given in the resting pose, moved with its joint.
vec3 point(Joint joint, vec3 atRest);
/// A direction, likewise.
vec3 turned(Joint joint, vec3 direction);
/// Right or left joint; `side` is 1 on the right, -1 on the left.
inline Joint sided(float side, Joint right, Joint left) { return side > 0 ? right : left; }

/// Along a limb from its first joint, and round it: 0 on the outside, a quarter turn to the front.
struct OnLimb {
  float along, angle, off;
};
OnLimb onArm(vec3 p, float side);
OnLimb onLeg(vec3 p, float side);

/// How much each joint moves a point of skin or cloth. Layers above each other get the same answer, so that they stay
/// above each other.
using Shares = std::array<float, engine::kJoints>;
Shares shares(vec3 p);

/// The four largest of them.
engine::Skin skinOf(const Shares& shares);

/// Ties the corners to the joints by `shares`, and brings the mesh from the modelling pose to the resting one. `grip`:
/// how far the fingers were closed, degrees.
void tie(Mesh& mesh, const std::function<Shares(vec3)>& sharesAt = shares, float grip = 0);
/// All corners follow one joint; the mesh is in the resting pose already.
void tieTo(Mesh& mesh, Joint joint);

}  // namespace rig
