#pragma once

#include "engine/component.hpp"
#include "engine/single.hpp"

/// Interfaces for further ways to bat. None of them is used in play.
namespace ControlSystem {

class IControlBase {
 public:
  virtual ~IControlBase() = default;

  virtual void Init() = 0;
  virtual void SetDirection(engine::vec3 direction) = 0;
  virtual void SetBallPositionWhenHit(engine::vec3 position) = 0;
  virtual engine::vec3 GetHitDirection() const = 0;
  virtual float GetElevation() const = 0;
  virtual float GetPoweMagnitude() const = 0;
  virtual float GetTimingFactor() const = 0;
};

class ControlBase : public engine::Component, public IControlBase {
 public:
  engine::vec3 direction{0};
  engine::vec3 ballPositionWhenHit{0};
  bool isJoystick = false;
  bool stage1done = false;
  bool stage2done = false;

  virtual bool IsBallSwipedInAllowedRange() const = 0;
  virtual bool IsInSafeArea() const = 0;
};

/// Takes no part in play: no player can choose this control, and every call throws `std::logic_error`.
class JoystickBasicControl : public ControlBase {
 public:
  void Init() override { fail(); }
  void SetDirection(engine::vec3) override { fail(); }
  void SetBallPositionWhenHit(engine::vec3) override { fail(); }
  engine::vec3 GetHitDirection() const override { fail(); }
  float GetElevation() const override { fail(); }
  float GetPoweMagnitude() const override { fail(); }
  float GetTimingFactor() const override { fail(); }
  bool IsBallSwipedInAllowedRange() const override { fail(); }
  bool IsInSafeArea() const override { fail(); }

 private:
  [[noreturn]] static void fail();
};

}  // namespace ControlSystem

/// A switch for trying out other controls: while it is on, the bowling screen does not open by itself, there are no
/// side steps, and timing is shown after the hit.
class ControlsManager : public engine::Single<ControlsManager> {
 public:
  bool IsActive = false;

  ControlSystem::IControlBase* GetActiveControl() const { return nullptr; }
};
