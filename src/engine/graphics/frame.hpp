#pragma once

#include <array>

#include "engine/graphics/camera.hpp"

namespace engine {

/// What all shaders know of one camera's picture, as `frame.glsl` has it.
struct Frame {
  glm::mat4 toClip;
  vec4 eye, lens, focus, backdrop, skyAbove, skyAside, skyBelow, haze, sun, sunColor;
  std::array<vec4, 6> lightPlace, lightColor;
  std::array<glm::mat4, 4> toShadow;
  glm::ivec4 counts;
};

/// The camera, the air and the lights of the scene; the shadows are still missing. The camera's iris follows the light
/// that falls on the ground, as its operator would.
Frame seenBy(const Camera& camera);

}  // namespace engine
