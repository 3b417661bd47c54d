#pragma once

#include <string_view>

#include "engine/event.hpp"

struct Status;

/// Keeps the purchases and rewards of a player in step with the server. There are none yet, so that nothing waits to be
/// sent and no login needs a reconciliation.
class TransactionManager {
 public:
  static TransactionManager* instance;

  /// The next login is this device's first.
  bool firstLogin = false;
  bool isNewDevice = false;

  static bool DualLoggedIn(const auto& /*profile*/, bool /*mark*/, bool /*unmark*/) { return false; }
  static int TransactionsCount(std::string_view /*path*/) { return 0; }
  void KeepLocalData(const auto& /*profile*/) {}
  void KeepServerData(const auto& /*profile*/) {}
  void OnLoginComplete(const auto& /*profile*/) {}
  void OnSetProfile(const auto& /*profile*/, bool /*onLogout*/) {}

  engine::Event<const Status&, bool> OnLoginFailed;
};
inline TransactionManager* TransactionManager::instance = new TransactionManager;
