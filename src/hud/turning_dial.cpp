#include "hud/turning_dial.hpp"

#include "engine/object.hpp"
#include "engine/time.hpp"

engine::Routine turnDial(engine::Object& TimerRect, float TimerSpeed) {
  constexpr float kSteps = 600, kStep = 0.01f;
  for (float steps = 0; steps < kSteps; steps += engine::time::delta() / kStep) {
    TimerRect.setLocalRotation(engine::euler({0, 0, TimerSpeed * steps}));
    co_await engine::nextFrame();
  }
}
