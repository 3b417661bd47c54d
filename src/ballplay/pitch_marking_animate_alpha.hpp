#pragma once

#include <string>

#include "engine/component.hpp"

namespace engine {
class MeshRenderer;
}

/// A part of the pitch that lights up while the bounce marker is on it.
class PitchMarkingAnimateAlpha : public engine::Component {
 public:
  PitchMarkingAnimateAlpha();
  void configure(const engine::Attributes& attributes) override;

 private:
  void update() override;
  bool holdsMarker() const;

  engine::MeshRenderer& mesh;

  std::string positionInfo;
  bool wasInside = false;
};
