#pragma once

#include "engine/component.hpp"

namespace engine {
class Animator;
}

/// Moves the camera before the umpire at the bowler's end: at its own pace each time that it is shown.
class UmpireCamAnimation : public engine::Component {
 public:
  engine::Ref<engine::Animator> animator;

 private:
  void wake() override;
  void enable() override;
};

/// Moves the camera before the umpire at square leg, in the same way.
class LegUmpireCamAnimation : public UmpireCamAnimation {};

/// Keeps a shadow that is no part of an umpire on the grass before him. `of` names him in a scene file.
class UmpireShadowFix : public engine::Component {
 public:
  engine::Ref<engine::Object> UmpirePosition;

 private:
  void configure(const engine::Attributes& attributes) override;
  void update() override;
};
