#pragma once

#include "engine/component.hpp"

/// Keeps a cricketer's model at its player's place while enabled, also in clips that travel.
class ApplyMotion : public engine::Component {
 private:
  void lateUpdate() override;
};
