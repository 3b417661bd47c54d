#pragma once

#include <string_view>
#include <vector>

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

  /// It takes the place of the sky's sun.
  bool isTheSun() const { return kind == Kind::sun && shadows; }
  static const std::vector<Light*>& allActive();

  void configure(const Attributes& attributes) override;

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
  float hazeDistance = 1300;  // metres after which two thirds of the colour is haze
  float exposure = 1.3f;
  /// Strength of the light from the stadium's towers, 0 to 1. Each casts a faint shadow.
  float floodlights = 0;
  std::vector<vec3> towers{{95, 58, 95}, {-95, 58, 95}, {-95, 58, -95}, {95, 58, -95}};

  /// The sun of the sky. It lights the world where no `Light` of the scene takes its place.
  vec3 sunDirection{0.3f, 0.8f, -0.5f};  // towards it
  Color sunColor{1, 0.96f, 0.9f, 1};
  float sunIntensity = 2.5f;
  /// The share of any sun that clouds let through.
  float sunshine = 1;
  /// The sun is up, but behind the stands: cameras do not set their iris by it.
  bool groundInShade = false;
  /// Those who move cast its shadow too, not only what stands still.
  bool figureShadows = true;
};
Environment& environment();

/// Sky, sun, floodlights and haze as at "DAY", "AFTERNOON", "EVENING", "DUSK" or "NIGHT"; false for any other word.
bool setTimeOfDay(std::string_view name);
/// Towards the sun that casts the shadows.
vec3 sunDirection();

}  // namespace engine
