#pragma once

#include <array>
#include <vector>

#include "engine/graphics/mesh.hpp"
#include "engine/object.hpp"

namespace engine {

struct Ray {
  vec3 origin{0};
  vec3 direction{0, 0, 1};
  vec3 at(float distance) const { return origin + direction * distance; }
};

/// The space that a camera or a light sees, as planes that look inwards.
struct Frustum {
  explicit Frustum(const glm::mat4& toClip);
  bool touches(const Bounds& bounds) const;

  std::array<vec4, 6> planes;
};

/// What a camera shows where nothing is drawn.
enum class Backdrop { sky, color, nothing };

/// Shows the scene from its object, along its forward direction. All active cameras draw, in their order. Points on the
/// screen are pixels from the lower left corner; the picture has 1280 x 720 of them where no window is open.
class Camera : public Component {
 public:
  /// From the lower to the upper edge, degrees.
  float fieldOfView = 60;
  float nearPlane = 0.3f;
  float farPlane = 1000;
  /// Above 0: what lies more than this many metres ahead is out of focus and all else in it, whatever the lens.
  float softBeyond = 0;
  /// How much farther than in its middle that is at the left and right edge of the picture.
  vec2 softAside{0};
  /// 1: as soft as a backdrop can be.
  float softness = 1;
  /// Above 0: what is so many metres ahead is in focus, and not the figure nearest to the middle.
  float sharpAt = 0;
  /// Above 0: no perspective, and this many metres from the lower to the upper edge.
  float flatHeight = 0;
  /// Left, bottom, width and height as shares of the picture.
  vec4 viewport{0, 0, 1, 1};
  /// One bit for each layer of objects.
  unsigned layers = ~0u;
  int order = 0;
  Backdrop backdrop = Backdrop::sky;
  Color backdropColor{0, 0, 0, 1};
  /// Draws into this texture in place of the window.
  TexturePtr target;

  vec2 pixelSize() const;
  float aspect() const;
  /// The field of view that the picture has. In a window narrower than this the lens opens, so that what stands at the
  /// sides is not lost.
  float lens() const;
  static constexpr float kNarrowest = 4.0f / 3;

  /// x and y on the screen, z the distance in front of the camera; negative behind it.
  vec3 toScreen(vec3 world) const;
  /// The same with the camera's rectangle as 0 to 1.
  vec3 toViewport(vec3 world) const;
  vec3 fromScreen(vec3 screen) const;
  Ray rayThrough(vec2 screen) const;
  bool sees(const Bounds& bounds) const;

  glm::mat4 view() const;
  glm::mat4 projection() const;

  /// The first active camera that draws to the window with the tag "MainCamera", else the first of all; null without
  /// one.
  static Camera* main();
  /// Those that draw now, in their order.
  static const std::vector<Camera*>& allActive();

  void configure(const Attributes& attributes) override;

 private:
  void enable() override;
  void disable() override;
};

}  // namespace engine
