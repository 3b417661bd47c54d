#pragma once

#include <string_view>

#include "engine/graphics/material.hpp"
#include "engine/object.hpp"

namespace engine {

/// A light that shines along its object's forward direction, like the sun, or from its place, like a floodlight.
class Light : public Component {
 public:
  enum class Kind { sun, flood };

  Kind kind = Kind::sun;
  Color color{1, 1, 1, 1};
  float intensity = 1;
  bool shadows = false;

 private:
  void enable() override;
  void disable() override;
};

/// Sky, air and the light that comes from everywhere. One for the whole picture.
struct Environment {
  /// A material with the shader "sky".
  MaterialPtr sky;
  float ambient = 1;  // strength of the light from the sky
  Color haze{0.72f, 0.8f, 0.88f, 1};
  float hazeDistance = 900;  // metres after which two thirds of the colour is haze
  float exposure = 1;
  /// Strength of the towers' light, 0 to 1, and how much their lamps glow.
  float floodlights = 0;

  /// The light from the sky after `sky` was changed.
  void update();
};
Environment& environment();

/// Sky, sun, floodlights and haze as at "DAY", "AFTERNOON", "EVENING", "DUSK" or "NIGHT"; the suns of the scene take
/// its direction and colour. Returns false for any other word.
bool setTimeOfDay(std::string_view name);
/// Towards the brightest sun.
vec3 sunDirection();

}  // namespace engine
