#pragma once

#include <vector>

#include "engine/graphics/renderer.hpp"

namespace engine {

/// The people of one stand, who move by themselves: the shader "crowd" lets each sway, clap and jump at a time of his
/// own, as the `_Mood` of the material says. Slow machines show the mesh in their place, with painted ones on it.
class CrowdRenderer : public MeshRenderer {
 public:
  CrowdRenderer() { castsShadow = false; }

  struct Person {
    vec3 position{0};   // of his seat, in the object's space
    float heading = 0;  // degrees
    /// His shirt in the material's `_Wardrobe`; his trousers; whether he has brought a flag; his size.
    Pixel clothes;
    /// Skin, from light to dark; hair and hat; a moment of his own; temper: who jumps first.
    Pixel look;
  };

  void setPeople(std::vector<Person> people);
  const std::vector<Person>& people() const { return people_; }
  unsigned version() const { return version_; }

  /// One of them, as he looks from some metres on, and from afar or out of focus.
  static const Mesh& person(bool isSharp);

  Bounds bounds() const override { return bounds_.placed(object.worldPose()); }
  void addTo(DrawList& list) const override;

  mutable GpuCopy gpu;

 private:
  std::vector<Person> people_;
  Bounds bounds_;
  unsigned version_ = 0;
};

}  // namespace engine
