#pragma once

#include <vector>

#include "engine/graphics/mesh.hpp"
#include "sheet.hpp"

/// Builds what stands round the ground, from outlines of radius and height that go round a sector.
class Ring {
 public:
  using vec2 = engine::vec2;
  using vec3 = engine::vec3;

  Ring(engine::Mesh& walls, engine::Mesh& grill, int sector);

  /// Colours what is added next.
  vec3 tint{1};

  /// The outline that the next shapes shade each other with.
  void shadedBy(std::vector<std::pair<vec2, vec2>> lines) { shades_ = std::move(lines); }

  /// A strip between two points of the outline. It faces the pitch, or up where it goes outwards; from high to low it
  /// faces away or down. `inset` keeps it off the sector's edges.
  void face(vec2 from, vec2 to, Band band, float inset = 0, float light = 1);
  /// Closes a stand at one edge, from the outline down to the ground.
  void side(bool left, vec2 from, vec2 to, Band band, float down = 0);
  /// A strip of the see-through texture: a railing, or a truss.
  void railing(vec2 foot, float high = 1, bool isTruss = false);

  /// A place in this sector: radius, height, and along from its middle, in metres.
  vec3 at(float radius, float height, float along = 0) const;
  /// Degrees that turn an object's front towards the pitch.
  float heading() const;

 private:
  vec3 corner(bool left, vec2 point, float inset) const;
  /// The share of the sky that reaches a point of the outline.
  float open(vec2 point, vec2 normal) const;

  engine::Mesh &walls_, &grill_;
  vec3 left_, right_;
  int sector_;
  std::vector<std::pair<vec2, vec2>> shades_;
};

/// A quad of a band; its length goes from `a` to `d`, its height from `a` to `b`.
void addFace(engine::Mesh& mesh, engine::vec3 a, engine::vec3 b, engine::vec3 c, engine::vec3 d, Band band,
             float openLow = 1, float openHigh = 1, float start = 0, engine::vec3 tint = engine::vec3(1));
/// A box with a band on its sides.
void addHouse(engine::Mesh& mesh, engine::vec3 middle, engine::vec3 size, float heading, Band sides, Band top,
              engine::vec3 tint = engine::vec3(1));
