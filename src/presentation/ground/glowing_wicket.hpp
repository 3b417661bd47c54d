#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/renderer.hpp"

/// Lights in a set of stumps: they flash while this is enabled, but never in a Test.
class GlowingWicket : public engine::Component {
 public:
  /// The lights in the stumps at the striker's end.
  static inline engine::Ref<GlowingWicket> glw;

  GlowingWicket() {
    if (object.position().z > 0) glw = this;
  }

  std::vector<engine::MeshRenderer*> stumpRender;
  std::vector<engine::Object*> quads;
  engine::MaterialPtr glowingOnMaterial = engine::findMaterial("stumps_lit");
  engine::MaterialPtr glowingOffMaterial = engine::findMaterial("stumps");
  float glowingTimer = 100;

 private:
  void wake() override;
  void update() override;
  void disable() override;
  void light(bool on);

  bool isLit = false;
};
