#pragma once

#include "engine/component.hpp"

/// Icons that say how the objectives of a level stand.
class ObjectiveStatusController : public engine::Component {
 public:
  void UpdateObjective1(bool /*isComplete*/, bool /*isPending*/, bool /*isFailed*/) {}
  void UpdateObjective2(bool /*isComplete*/, bool /*isPending*/, bool /*isFailed*/) {}
  void UpdateObjective3(bool /*isComplete*/, bool /*isPending*/, bool /*isFailed*/) {}
};
