#pragma once

#include "engine/global.hpp"

/// The reward for coming back each day. There is none yet.
class DailyLoginBonusApiHandler {
 public:
  static inline engine::Global<DailyLoginBonusApiHandler> instance;

  /// Counts the day and shows the bonus.
  void StartApiHandler() {}
};
