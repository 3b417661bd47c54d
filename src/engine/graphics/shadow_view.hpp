#pragma once

#include <vector>

#include "engine/graphics/camera.hpp"

namespace engine {

/// Points that enclose the ground that a camera sees, and everything standing on it, between two distances.
std::vector<vec3> seenGround(const Camera& camera, float nearest, float farthest);
/// The shortest distance from the camera to ground in its picture.
float groundDistance(const Camera& camera);

/// The view of the sun, or of a floodlight tower, for drawing its shadows. It holds all points as tightly as possible.
/// Its rows of pixels lie as the camera's do, so that shadows are as sharp as the picture.
glm::mat4 sunView(vec3 towardsSun, const std::vector<vec3>& points, vec3 cameraForward);
glm::mat4 towerView(vec3 tower, const std::vector<vec3>& points, vec3 cameraForward);

}  // namespace engine
