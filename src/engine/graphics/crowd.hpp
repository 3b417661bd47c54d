#pragma once

#include <vector>

#include "engine/graphics/renderer.hpp"

namespace engine {

/// Tens of thousands of people who move by themselves. The shader "crowd" lets each sway, clap and jump at a time of
/// his own.
class CrowdRenderer : public Renderer {
 public:
  CrowdRenderer();

  struct Person {
    vec3 position{0};   // of his seat, in the object's space
    float heading = 0;  // degrees
    Pixel clothes;
    /// Skin, from light to dark; hair and hat; a moment of his own; temper: who jumps first.
    Pixel look;
  };

  /// Texture coordinates say what a corner belongs to: u 0 clothes, 1 skin, 2 hair, 3 trousers; v 0 body, 1 arms.
  MeshPtr mesh, farMesh;
  MaterialPtr material;
  /// What slow machines show in place of the people: rows of painted ones. The material is told their mood.
  MeshPtr rows;
  MaterialPtr painted;
  /// How lively all are, 0 to 1; what is seen follows within a second or two.
  float excitement = 0.1f;
  /// How fast they move; 0 stands still.
  float pace = 1;

  /// They are kept in blocks, so that only what a camera sees is drawn.
  void setPeople(std::vector<Person> people);
  const std::vector<Person>& people() const { return people_; }
  unsigned version() const { return version_; }
  float shownExcitement() const { return shown_; }
  float clock() const { return clock_; }

  Bounds bounds() const override { return bounds_.placed(object.worldPose()); }
  void addTo(DrawList& list) const override;

  mutable GpuCopy gpu;

  void configure(const Attributes& attributes) override;

 private:
  void update() override;

  struct Block {
    Bounds bounds;
    int first, count;
  };
  std::vector<Person> people_;
  std::vector<Block> blocks_;
  Bounds bounds_;
  unsigned version_ = 0;
  float shown_ = 0.1f;
  float clock_ = 0;
};

/// People of mixed looks on seats between the corners of a stand, in rows `rowStep` apart; `share` of the seats are
/// taken.
std::vector<CrowdRenderer::Person> seatPeople(vec3 frontLeft, vec3 frontRight, vec3 backRight, vec3 backLeft,
                                              float rowStep, float seatStep, float share,
                                              const std::vector<Pixel>& clothes);

}  // namespace engine
