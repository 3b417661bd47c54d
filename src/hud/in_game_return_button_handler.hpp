#pragma once

#include "engine/component.hpp"

/// What the back key does during a match where no screen above has an answer of its own.
class InGameReturnButtonHandler : public engine::Component {
 public:
  /// Pauses the match.
  void UpdateHandler();
  /// For screens that can only be left forwards.
  void refuse();
};
