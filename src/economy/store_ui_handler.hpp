#pragma once

#include "core/user_profile.hpp"

/// The store's screen. There is none yet.
class StoreUIHandler {
 public:
  static inline StoreUIHandler* instance = nullptr;

  bool IsVisible() const { return false; }
  void ShowStore(ItemType /*selectedTab*/, bool /*calledFromMp*/) {}
  void HideStore() {}
};
