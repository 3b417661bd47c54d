#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "core/player/user_profile.hpp"

/// Tells the player that something costs more than the purse holds, and offers the way to the store.
struct Shortage {
  Currency missing = Currency::Tickets;
  std::string title;
  std::string message;
  /// Added to the message where the player can buy the missing currency.
  std::string_view storeHint;
  std::string_view storeButton = "STORE", declineButton = "CANCEL";
  /// Runs when the player chooses the store. Where it is empty, the store opens with the packs of the missing currency.
  std::function<void()> toStore;
  /// Runs when the player declines.
  std::function<void()> declined;

  /// Opens the dialog. It also says how the currency is won, and offers the store only where the player could buy some
  /// there.
  void tell() const;
};
