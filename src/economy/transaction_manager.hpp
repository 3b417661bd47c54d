#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/event.hpp"
#include "engine/global.hpp"

struct Status;
class UserProfile;

/// Keeps the purchases and rewards of a player in step with the server. There are none yet: nothing waits to be sent,
/// and after a login the server's profile counts, unless its player is already at home on this device.
class TransactionManager {
 public:
  using Profile = std::shared_ptr<UserProfile>;

  static inline engine::Global<TransactionManager> instance;

  /// The next login is this device's first.
  bool firstLogin = false;
  bool isNewDevice = false;

  static bool DualLoggedIn(const Profile& /*profile*/, bool /*mark*/, bool /*unmark*/) { return false; }
  static bool ChecksumFailed(const Profile& /*profile*/, bool /*mark*/, bool /*unmark*/) { return false; }
  void SyncAllTransactions(const std::function<void()>& onSuccess) {
    if (onSuccess) onSuccess();
  }
  static int TransactionsCount(std::string_view /*path*/) { return 0; }
  void KeepLocalData(const Profile& profile) { KeepServerData(profile); }
  void KeepServerData(const Profile& profile);
  void OnLoginComplete(const Profile& profile);
  void OnSetProfile(const Profile& /*profile*/, bool /*onLogout*/) {}

  engine::Event<const Status&, bool> OnLoginFailed;
};
