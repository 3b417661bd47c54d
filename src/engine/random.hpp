#pragma once

#include <cstdint>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// Random numbers that are the same on every compiler.
class Random {
 public:
  explicit Random(std::uint64_t seed = 1) { reseed(seed); }

  void reseed(std::uint64_t seed);
  std::uint64_t bits();

  /// 0 to 1, both included.
  float value();
  /// Both ends included; they may be reversed.
  float range(float a, float b);
  /// `a` included, `b` excluded; they may be reversed; `a` when they are equal.
  int range(int a, int b);
  /// True `percent` times in a hundred.
  bool chance(float percent) { return range(0.0f, 100.0f) < percent; }
  template <class T>
  T& pick(std::vector<T>& from) {
    return from[static_cast<std::size_t>(range(0, static_cast<int>(from.size())))];
  }
  template <class T>
  const T& pick(const std::vector<T>& from) {
    return from[static_cast<std::size_t>(range(0, static_cast<int>(from.size())))];
  }
  template <class T>
  void shuffle(std::vector<T>& items) {
    for (std::size_t i = items.size(); i > 1; --i)
      std::swap(items[i - 1], items[static_cast<std::size_t>(range(0, static_cast<int>(i)))]);
  }

 private:
  std::uint64_t state_[4]{};
};

/// Draws on which the course of a match depends.
Random& matchRandom();
/// Draws that must not disturb the match: looks, sounds, the crowd. They go on from one match to the next, so that no
/// rule may see what comes of them, not even where somebody's hand is.
Random& looseRandom();

/// Draws in which way a scene is played, such as how a captain points. The numbers depend only on the match, the
/// present ball, the name of the choice and who makes it, so that both devices of a realtime match show the same.
Random sceneRandom(std::string_view choice, std::uint32_t who = 0);
/// Draws one of `count` ways so: never the one that was shown last nor, of three and more, the last one of `who`.
int sceneWay(std::string_view choice, int count, std::uint32_t who = 0);
/// Begins another ball for these.
void reseedScenes(std::uint64_t seed);
/// Begins another match, in which no way has been shown yet.
void beginScenes(std::uint64_t seed);

}  // namespace engine
