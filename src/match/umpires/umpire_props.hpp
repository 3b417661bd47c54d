#pragma once

#include "engine/component.hpp"
#include "presentation/cameras/clear_view.hpp"

/// Moves the camera before the umpire at the bowler's end: at its own pace each time that it is shown. Meanwhile nobody
/// else is in the picture, but for those far behind him.
class UmpireCamAnimation : public engine::Component {
 public:
  engine::Ref<engine::Animator> animator;

 private:
  void wake() override;
  void enable() override;
  void disable() override { view.end(); }
  virtual const engine::Object& umpire() const;

  ClearView view;
};

/// Moves the camera before the umpire at square leg, in the same way.
class LegUmpireCamAnimation : public UmpireCamAnimation {
  const engine::Object& umpire() const override;
};

/// Keeps a shadow that is no part of an umpire on the grass before him. `of` names him in a scene file.
class UmpireShadowFix : public engine::Component {
 public:
  engine::Ref<engine::Object> UmpirePosition;

 private:
  void configure(const engine::Attributes& attributes) override;
  void update() override;
};
