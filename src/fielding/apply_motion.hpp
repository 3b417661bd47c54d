#pragma once

#include "engine/component.hpp"

/// While it is on, clips that travel cannot move the model away from its player.
class ApplyMotion : public engine::Component {
 private:
  void lateUpdate() override { object.setLocalPose({}); }
};
