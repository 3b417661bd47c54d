#pragma once

#include "engine/component.hpp"

/// A switch for trying out other controls: while it is on, the bowling screen does not open by itself.
class ControlsManager : public engine::Component {
 public:
  static engine::Ref<ControlsManager> instance;

  bool IsActive = false;

 private:
  void wake() override;
};
