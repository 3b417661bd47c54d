#pragma once

#include "engine/global.hpp"

/// Offers another wicket at the end of an innings. Never made.
class EarnWicketScreen {
 public:
  static inline engine::Global<EarnWicketScreen> instance;

  bool isVisible = false;

  bool canUserEarnWickets() const { return false; }
  void show() {}
};
