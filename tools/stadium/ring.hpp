#pragma once

#include <vector>

#include "engine/graphics/mesh.hpp"
#include "sheet.hpp"

/// Builds what stands around the ground. Its shapes are outlines of radius and height, which are drawn across one
/// sector of the ring.
class Ring {
 public:
  using vec2 = engine::vec2;
  using vec3 = engine::vec3;

  Ring(engine::Mesh& walls, engine::Mesh& grill, int sector);

  /// The colour of everything that is added from now on.
  vec3 tint{1};

  /// Sets the outline that shades whatever is added from now on.
  void shadedBy(std::vector<std::pair<vec2, vec2>> lines) { shades_ = std::move(lines); }

  /// Adds a strip between two points of the outline. The order of the points decides where it faces: towards the pitch
  /// if it rises, up if it goes outwards, and away or down if it falls. `inset` is its distance from the edges of the
  /// sector.
  void face(vec2 from, vec2 to, Band band, float inset = 0, float light = 1);
  /// Closes a stand at one edge of the sector, from the outline down to `down`.
  void side(bool left, vec2 from, vec2 to, Band band, float down = 0);
  /// Adds a strip of the transparent texture: a railing, or a truss.
  void railing(vec2 foot, float high = 1, bool isTruss = false);

  /// The place at this radius and height, in metres. `along` is the distance from the middle of the sector.
  vec3 at(float radius, float height, float along = 0) const;
  /// How far an object must be turned to face the pitch, in degrees.
  float heading() const;

 private:
  vec3 corner(bool left, vec2 point, float inset) const;
  /// How much of the sky can be seen from a point of the outline.
  float open(vec2 point, vec2 normal) const;

  engine::Mesh &walls_, &grill_;
  vec3 left_, right_;
  int sector_;
  std::vector<std::pair<vec2, vec2>> shades_;
};

/// Adds a rectangle with the texture of a band. The band runs from `a` to `d`, and its height from `a` to `b`.
void addFace(engine::Mesh& mesh, engine::vec3 a, engine::vec3 b, engine::vec3 c, engine::vec3 d, Band band,
             float openLow = 1, float openHigh = 1, float start = 0, engine::vec3 tint = engine::vec3(1));
/// Adds a box with a band on its sides and another one on top.
void addHouse(engine::Mesh& mesh, engine::vec3 middle, engine::vec3 size, float heading, Band sides, Band top,
              engine::vec3 tint = engine::vec3(1));
