#pragma once

#include <functional>

#include "clay.hpp"
#include "engine/animation/skeleton.hpp"

using engine::Joint;

/// The pose in which figures are modelled. Arms and legs are apart, half way between the ends of their movement, so
/// that they bend well in both directions.
namespace rig {

using clay::Mesh;
using clay::vec2;
using clay::vec3;

/// The place of a joint in the modelling pose.
vec3 place(Joint joint);
/// Moves a point from the resting pose to the modelling pose, together with this joint.
vec3 point(Joint joint, vec3 atRest);
/// Turns a direction from the resting pose to the modelling pose, together with this joint.
vec3 turned(Joint joint, vec3 direction);
/// Chooses the right or the left joint. `side` is 1 on the right and -1 on the left.
inline Joint sided(float side, Joint right, Joint left) { return side > 0 ? right : left; }

/// A place on a limb: the distance along it from its first joint, and the angle around it. The angle is 0 on the
/// outside, and a quarter turn at the front.
struct OnLimb {
  float along, angle, off;
};
OnLimb onArm(vec3 p, float side);
OnLimb onLeg(vec3 p, float side);

/// How much each joint moves a point of skin or cloth. Layers that lie above each other get the same values, so that
/// they stay in this order.
using Shares = std::array<float, engine::kJoints>;
Shares shares(vec3 p);

/// The four largest values, which are all that a mesh can store.
engine::Skin skinOf(const Shares& shares);

/// Ties each corner to the joints as `sharesAt` says, and brings the mesh from the modelling pose to the resting pose.
/// `grip` is how far the fingers were closed, in degrees.
void tie(Mesh& mesh, const std::function<Shares(vec3)>& sharesAt = shares, float grip = 0);
/// Ties all corners to one joint. The mesh must be in the resting pose already.
void tieTo(Mesh& mesh, Joint joint);

}  // namespace rig
