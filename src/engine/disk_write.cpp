#include "engine/disk_write.hpp"

#include <atomic>

namespace engine {

namespace {

std::recursive_mutex oneAfterTheOther;
std::atomic<bool> isRefusing = false;

}  // namespace

std::function<void()> DiskWrite::onBegin;

DiskWrite::DiskWrite() {
  if (!onBegin) return;
  lock_ = std::unique_lock(oneAfterTheOther);
  onBegin();
}

bool DiskWrite::ended(bool isGood) {
  isRefusing = !isGood;
  return isGood;
}
bool DiskWrite::isRefused() { return isRefusing; }

}  // namespace engine
