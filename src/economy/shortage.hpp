#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "core/user_profile.hpp"

/// Something costs more than the player has.
struct Shortage {
  Currency missing = Currency::Tickets;
  std::string title;
  std::string message;
  /// Follows the message where he can buy what is missing.
  std::string_view storeHint;
  std::string_view storeButton = "STORE", declineButton = "CANCEL";
  /// The store opens at its packs of what is missing, unless the screen has a way of its own.
  std::function<void()> toStore;
  /// He goes on without it.
  std::function<void()> declined;

  /// The dialog also says how the currency is won. A way to the store is there only where he could buy some.
  void tell() const;
};
