#pragma once

#include <vector>

#include "engine/graphics/renderer.hpp"

namespace engine {

/// A ribbon through points that always shows its flat side, such as a tracked ball's path.
class LineRenderer : public Renderer {
 public:
  std::vector<vec3> points;
  bool inWorld = true;  // or in its object's space
  bool closed = false;
  /// Metres, and colours, at the first and the last point.
  float startWidth = 0.1f, endWidth = 0.1f;
  /// No picture shows its last point narrower than so many pixels.
  float leastPixels = 0;
  Color startColor{1}, endColor{1};
  /// The texture runs along the line; null is a plain glowing ribbon.
  MaterialPtr material;
  /// Drawn over everything, as on a graphic.
  bool onTop = false;

  Bounds bounds() const override;
  void addTo(DrawList& list) const override;

  void configure(const Attributes& attributes) override;

 protected:
  void draw(std::vector<vec3> path, DrawList& list) const;
};

/// The line that a moving object leaves behind for some seconds of game time.
class TrailRenderer : public LineRenderer {
 public:
  float duration = 0.3f;
  float step = 0.1f;  // metres between its points
  bool emitting = true;

  void clear();

  void addTo(DrawList& list) const override;
  void configure(const Attributes& attributes) override;

 private:
  void lateUpdate() override;
  std::vector<double> times_;
};

}  // namespace engine
