#pragma once

#include <functional>
#include <mutex>

namespace engine {

/// Marks a change on the disk while it lives. Everything that stores something for the player creates one. The player
/// is then told if the disk refuses, and tests can check what a game killed between two changes would leave.
class DiskWrite {
 public:
  DiskWrite();
  DiskWrite(const DiskWrite&) = delete;
  DiskWrite& operator=(const DiskWrite&) = delete;

  /// Reports whether the last change has succeeded, and returns that value.
  static bool ended(bool isGood);
  /// True if the disk has refused the last change.
  static bool isRefused();

  /// Called before each change, from any thread. No other change begins until that one has ended.
  static std::function<void()> onBegin;

 private:
  std::unique_lock<std::recursive_mutex> lock_;
};

}  // namespace engine
