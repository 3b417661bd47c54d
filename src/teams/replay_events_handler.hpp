#pragma once

#include "engine/component.hpp"

namespace engine {
class Animator;
}

/// Stands on an object that is recorded, and parks an animator of it while the recording is shown.
class ReplayEventsHandler : public engine::Component {
 public:
  /// That of the object which the setting "anim" names; else the first below its own.
  engine::Ref<engine::Animator> anim;

  void configure(const engine::Attributes& attributes) override;

  void OnReplayStart();
  void OnReplayEnd();

 private:
  void wake() override;

  bool stateOnReplayStart = false;
};
