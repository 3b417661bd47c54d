#include "engine/time.hpp"

#include <chrono>
#include <ctime>

#include "engine/dates.hpp"
#include "engine/look_up.hpp"
#include "engine/per_game.hpp"
#include "engine/scene.hpp"
#include "engine/world.hpp"

namespace engine::time {

using dates::kTicksPerSecond;

namespace {

struct Holder {
  int id;
  std::string who;
};

struct Clocks {
  double game = 0, real = 0;
  float scale = 1, delta = 0;
  std::vector<Holder> holders;
  int lastHold = 0;
};
PerGame<Clocks> clocks;

/// The device's clocks in a game without a window. They continue when a game ends.
struct Device {
  std::int64_t utc = 638'861'040'000'000'000;  // noon of a summer's day
  std::int64_t offset = 0;
  std::int64_t steady = 0;
} device;

}  // namespace

double now() { return clocks.game; }
float delta() { return clocks.delta; }
double real() { return clocks.real; }
std::int64_t frame() { return World::get().frame; }

float scale() { return clocks.holders.empty() ? clocks.scale : 0; }
void setScale(float scale) { clocks.scale = scale; }

Hold::Hold(std::string_view who) : id_(++clocks.lastHold) { clocks.holders.push_back({id_, std::string(who)}); }
Hold::Hold(Hold&& other) noexcept : id_(std::exchange(other.id_, 0)) {}
Hold& Hold::operator=(Hold&& other) noexcept {
  std::swap(id_, other.id_);
  return *this;
}
void Hold::release() {
  std::erase_if(clocks.holders, [this](const Holder& h) { return h.id == id_; });
  id_ = 0;
}

std::vector<std::string> holders() { return eachOf(clocks.holders, &Holder::who); }
void releaseAll() { clocks.holders.clear(); }

std::int64_t utcTicks() {
  if (headless()) return device.utc;
  const auto since1970 = std::chrono::system_clock::now().time_since_epoch();
  return dates::kUnixEpoch + std::chrono::duration_cast<std::chrono::nanoseconds>(since1970).count() / 100;
}
std::int64_t localTicks() {
  if (headless()) return device.utc + device.offset;
  const std::time_t t = unixSeconds();
  std::tm local{};
  localtime_r(&t, &local);
  return utcTicks() + local.tm_gmtoff * kTicksPerSecond;
}
std::int64_t unixSeconds() { return (utcTicks() - dates::kUnixEpoch) / kTicksPerSecond; }
std::int64_t steadyTicks() {
  if (headless()) return device.steady;
  std::timespec t{};
  clock_gettime(CLOCK_BOOTTIME, &t);
  return t.tv_sec * kTicksPerSecond + t.tv_nsec / 100;
}
void setUtcTicks(std::int64_t ticks) { device.utc = ticks; }
void setLocalOffset(std::int64_t seconds) { device.offset = seconds * kTicksPerSecond; }
void passWithoutFrames(std::int64_t seconds) {
  device.utc += seconds * kTicksPerSecond;
  device.steady += seconds * kTicksPerSecond;
}

double wallSeconds() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void advance() {
  clocks.delta = kFrame * scale();
  clocks.game += clocks.delta;
  clocks.real += kFrame;
  // Sixty frames are exactly one second.
  const std::int64_t ticks = kTicksPerSecond * (frame() + 1) / 60 - kTicksPerSecond * frame() / 60;
  device.utc += ticks;
  device.steady += ticks;
}

}  // namespace engine::time
