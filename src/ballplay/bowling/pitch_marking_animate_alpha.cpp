#include "ballplay/bowling/pitch_marking_animate_alpha.hpp"

#include "ballplay/bowling/bounce_at.hpp"
#include "ballplay/bowling/bowling_control_ui_handler.hpp"
#include "ballplay/bowling/stick_bowling.hpp"
#include "engine/graphics/renderer.hpp"
#include "engine/ui/theme.hpp"

PitchMarkingAnimateAlpha::PitchMarkingAnimateAlpha()
    : mesh(object.add<engine::MeshRenderer>(engine::findMesh("ground_quad"), engine::findMaterial("pitch_marking"))) {
  mesh.castsShadow = false;
}

void PitchMarkingAnimateAlpha::configure(const engine::Attributes& attributes) {
  positionInfo = attributes("text");
  colour = engine::ui::colour(attributes("colour"));
}

bool PitchMarkingAnimateAlpha::holdsMarker() const {
  constexpr float kHalfGap = 0.05f;  // between two parts: the marker always lies on one
  const engine::Pose part = object.worldPose();
  const engine::vec3 from = glm::abs(part.undo(BounceAt::bt->seenAt()));
  const engine::vec3 edge = 0.5f + kHalfGap / part.scale;
  return from.x < edge.x && from.z < edge.z;
}

void PitchMarkingAnimateAlpha::update() {
  const bool inside = BounceAt::bt && holdsMarker();
  if (inside && BowlingControlUIHandler::instance)
    BowlingControlUIHandler::instance->stick.showZone(" " + positionInfo);
  mesh.ownMaterial().set("_BaseColor", engine::vec4(colour * colour, inside ? highLightAlpha : normalAlpha));
}

ENGINE_COMPONENT(PitchMarkingAnimateAlpha)
