#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/scene_view.hpp"

/// A point of a shown player that `CustomizedPlayerCamera` can look at closely. The name of its object is the name of
/// the close-up.
class Feature : public engine::Component {
 public:
  /// The camera's distance from the point: to the right, down and back, in metres.
  engine::vec3 distance{0};
  /// The angle in degrees by which the player turns for this close-up.
  float angle = 0;

 private:
  void configure(const engine::Attributes& attributes) override;
};

/// A camera that looks at a player, from a distance or closely at one `Feature`. The player turns with the user's
/// finger.
class CustomizedPlayerCamera : public engine::Component {
 public:
  /// Shows the picture in this part of a screen. A finger that moves over `modelHolder` turns the player.
  void showIn(engine::ui::SceneView& view, engine::ui::Draggable& modelHolder);
  /// Moves the camera to a feature. If it is there already, or where there is no such feature, the camera goes back to
  /// where it began.
  void PositionCamera(std::string_view id);
  /// Moves the camera back to where it began.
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
