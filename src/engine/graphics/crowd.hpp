#pragma once

#include <vector>

#include "engine/graphics/renderer.hpp"

namespace engine {

/// Tens of thousands of small copies of one mesh that move by themselves, such as the people in a stand. The shader
/// "crowd" lets each sway, clap and jump at a time of its own.
class CrowdRenderer : public Renderer {
 public:
  struct Instance {
    vec3 position{0};
    float heading = 0;  // degrees
    Pixel color;        // of the clothes; opacity is the size, 255 = 1
    Pixel look;         // free for the shader: picture, skin, temper, phase
  };

  MeshPtr mesh;
  MaterialPtr material;
  /// How lively all are, 0 to 1; changes are smooth.
  float excitement = 0.1f;

  /// In the object's space. They are sorted into blocks, so that only what a camera sees is drawn.
  void setInstances(std::vector<Instance> instances);
  int count() const { return static_cast<int>(instances_.size()); }

  Bounds bounds() const override { return bounds_; }
  void addTo(DrawList& list) const override;

 private:
  void update() override;

  struct Block {
    Bounds bounds;
    int first, count;
  };
  std::vector<Instance> instances_;
  std::vector<Block> blocks_;
  Bounds bounds_;
  unsigned version_ = 0;
  float shownExcitement_ = 0.1f;
};

}  // namespace engine
