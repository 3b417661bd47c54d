#pragma once

#include <vector>

#include "engine/graphics/renderer.hpp"

namespace engine {

/// The people in one stand. The shader "crowd" makes each of them sway, clap and jump at a different time, as the
/// `_Mood` of the material says. Slow machines show the mesh instead, with people painted on it.
class CrowdRenderer : public MeshRenderer {
 public:
  CrowdRenderer() { castsShadow = false; }

  struct Person {
    vec3 position{0};   // place of the seat, relative to the object
    float heading = 0;  // degrees
    /// Four values for the shader: shirt, as a place in the material's `_Wardrobe`; trousers; whether the person has a
    /// flag; size.
    Pixel clothes;
    /// Four values for the shader: skin, from light to dark; hair and hat; an offset in time; temper, which decides who
    /// jumps first.
    Pixel look;
  };

  void setPeople(std::vector<Person> people);
  const std::vector<Person>& people() const { return people_; }
  unsigned version() const { return version_; }

  /// The mesh of one person: detailed, or coarse for people who are far away or out of focus.
  static const Mesh& person(bool isSharp);

  Bounds boundsAt(const Pose& place) const override { return bounds_.placed(place); }
  void addTo(DrawList& list) const override;

  mutable GpuCopy gpu;

 private:
  std::vector<Person> people_;
  Bounds bounds_;
  unsigned version_ = 0;
};

}  // namespace engine
