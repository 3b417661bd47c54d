#pragma once

#include "engine/component.hpp"

/// Turns its widget round as long as it is seen.
class TurningDial : public engine::Component {
 private:
  void update() override;
};
