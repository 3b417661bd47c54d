#pragma once

#include <string>

#include "engine/component.hpp"

/// A part of the pitch that lights up while the bounce marker is on it.
class PitchMarkingAnimateAlpha : public engine::Component {
 public:
  PitchMarkingAnimateAlpha();
  void configure(const engine::Attributes& attributes) override;

  std::string positionInfo;  // its name, such as "GOOD LENGTH"
  engine::vec3 colour{1};
  float normalAlpha = 0.2f;
  float highLightAlpha = 0.55f;

  bool holdsMarker() const;

 private:
  void update() override;

  engine::MeshRenderer& mesh;
};
