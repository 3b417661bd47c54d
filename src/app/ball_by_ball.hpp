#pragma once

#include "core/forward.hpp"
#include "engine/component.hpp"

namespace app {

/// Prints a line for every ball as soon as it is scored: "Innings 2, 3.4 Mallory: Nb+4, 57/2".
class BallByBall : public engine::Component {
  void lateUpdate() override;

  engine::Ref<Innings> innings_;
  int balls_ = 0;
};

}  // namespace app
