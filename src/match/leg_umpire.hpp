#pragma once

#include "engine/component.hpp"

namespace engine {
class Animator;
}

/// The umpire at square leg.
class LegUmpire : public engine::Component {
 public:
  static engine::Ref<LegUmpire> legUmp;

  engine::Ref<engine::Animator> leg_Animator;

  /// To his place by the striker's hand.
  void UpdateLegUmpirePosition();

 private:
  void wake() override { legUmp = this; }
};
