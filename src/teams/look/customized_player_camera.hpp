#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/scene_view.hpp"

/// A close-up of a shown player, named as its object, which is the point that is looked at.
class Feature : public engine::Component {
 public:
  /// Of the camera: to the right, down and back, metres.
  engine::vec3 distance{0};
  /// Which the player turns by, degrees.
  float angle = 0;

 private:
  void configure(const engine::Attributes& attributes) override;
};

/// Looks at a player who turns under the finger, from afar or at one of his features.
class CustomizedPlayerCamera : public engine::Component {
 public:
  /// Fills this part of a screen, and turns the player with the finger that moves over `modelHolder`.
  void showIn(engine::ui::SceneView& view, engine::ui::Draggable& modelHolder);
  /// Once more, and it goes back to where it began. An unknown one is none.
  void PositionCamera(std::string_view id);
  /// Back to where it began.
  void Init();

 private:
  void configure(const engine::Attributes& attributes) override;
  void enable() override;
  void lateUpdate() override;

  engine::vec3 placeAt(const engine::Object& point, engine::vec3 distance) const;

  engine::Object& target = object.parent()->need("camTarget");
  engine::vec3 distance{7, 4, 12};
  float rotationY = 0;
  float smoothTime = 0.2f;
  float rotationSpeed = 50;
  float zoomDampening = 15;

  engine::Ref<engine::ui::SceneView> view;
  float xDeg = 0;
  engine::vec3 targetPosition{0}, vel{0};
  engine::Ref<Feature> prevfeature;
};
