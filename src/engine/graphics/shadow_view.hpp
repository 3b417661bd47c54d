#pragma once

#include <vector>

#include "engine/graphics/camera.hpp"

namespace engine {

/// Points around what a camera sees of the ground and of all that stands on it, up to a distance.
std::vector<vec3> seenGround(const Camera& camera, float nearest, float farthest);
/// The distance at which the camera's picture meets the ground first.
float groundDistance(const Camera& camera);

/// The view of a light that holds all these points, as tightly as it can be. Its rows of pixels lie as the camera's do,
/// so that a shadow is as sharp as the picture.
glm::mat4 sunView(vec3 towardsSun, const std::vector<vec3>& points, vec3 cameraForward);
glm::mat4 towerView(vec3 tower, const std::vector<vec3>& points, vec3 cameraForward);

}  // namespace engine
