#pragma once

#include "engine/component.hpp"

/// Switches an animator off while a replay is shown, so that it does not disturb the recorded movement. It belongs on
/// an object that is recorded.
class ReplayEventsHandler : public engine::Component {
 public:
  /// The animator of the object that the setting "anim" names, or else the first one below this object.
  engine::Ref<engine::Animator> anim;

  void configure(const engine::Attributes& attributes) override;

  void OnReplayStart();
  void OnReplayEnd();

 private:
  void wake() override;

  bool stateOnReplayStart = false;
};
