#include "hud/turning_dial.hpp"

#include "engine/time.hpp"

ENGINE_COMPONENT(TurningDial)

void TurningDial::update() {
  constexpr float kDegreesPerSecond = 150;
  object.setLocalRotation(object.localPose().rotation *
                          engine::euler({0, 0, kDegreesPerSecond * engine::time::delta()}));
}
