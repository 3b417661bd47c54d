#pragma once

#include <functional>
#include <mutex>

namespace engine {

/// One change of the disk, for as long as it lives. Whatever keeps something for the player makes one, so that he hears
/// of a disk that refuses, and tests can look between two of them at what a killed game would leave.
class DiskWrite {
 public:
  DiskWrite();
  DiskWrite(const DiskWrite&) = delete;
  DiskWrite& operator=(const DiskWrite&) = delete;

  /// Tells how it ended, and passes that on.
  static bool ended(bool isGood);
  /// The disk has refused the last one.
  static bool isRefused();

  /// Called before each, from whichever thread; meanwhile, and until that one has ended, no other begins.
  static std::function<void()> onBegin;

 private:
  std::unique_lock<std::recursive_mutex> lock_;
};

}  // namespace engine
