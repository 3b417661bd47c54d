#include "engine/random.hpp"

#include <algorithm>
#include <bit>
#include <map>

#include "engine/animation/anim_name.hpp"

namespace engine {
namespace {

std::uint64_t sceneSeed = 0;
/// The way that was shown last, by its choice and man. All men together are 0.
std::map<std::uint64_t, int> shownWays;

std::uint64_t keyOf(std::string_view choice, std::uint32_t who) {
  return static_cast<std::uint32_t>(animHash(choice)) + (std::uint64_t{who} << 32);
}

}  // namespace

void Random::reseed(std::uint64_t seed) {
  for (auto& word : state_) {
    seed += 0x9e3779b97f4a7c15u;
    std::uint64_t z = seed;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9u;
    z = (z ^ (z >> 27)) * 0x94d049bb133111ebu;
    word = z ^ (z >> 31);
  }
}

// xoshiro256**
std::uint64_t Random::bits() {
  const std::uint64_t result = std::rotl(state_[1] * 5, 7) * 9;
  const std::uint64_t t = state_[1] << 17;
  state_[2] ^= state_[0];
  state_[3] ^= state_[1];
  state_[1] ^= state_[2];
  state_[0] ^= state_[3];
  state_[2] ^= t;
  state_[3] = std::rotl(state_[3], 45);
  return result;
}

float Random::value() { return static_cast<float>(bits() >> 40) / static_cast<float>((1u << 24) - 1); }

float Random::range(float a, float b) { return a + (b - a) * value(); }

int Random::range(int a, int b) {
  if (a == b) return a;
  const auto width = static_cast<std::uint64_t>(a < b ? std::int64_t{b} - a : std::int64_t{a} - b);
  const auto offset = static_cast<std::int64_t>((static_cast<unsigned __int128>(bits()) * width) >> 64);
  return static_cast<int>(a < b ? a + offset : a - offset);
}

Random& matchRandom() {
  static Random random(1);
  return random;
}

Random& looseRandom() {
  static Random random(2);
  return random;
}

Random sceneRandom(std::string_view choice, std::uint32_t who) { return Random(sceneSeed + keyOf(choice, who)); }

int sceneWay(std::string_view choice, int count, std::uint32_t who) {
  int& last = shownWays.try_emplace(keyOf(choice, 0), -1).first->second;
  int& own = shownWays.try_emplace(keyOf(choice, who), -1).first->second;
  Random random = sceneRandom(choice, who);
  // Steps on from the last one, since the numbers stay the same until the next ball.
  int way = last < 0 ? random.range(0, count) : (last + random.range(1, std::max(count, 2))) % count;
  while (count > 2 && (way == last || way == own)) way = (way + 1) % count;
  return last = own = way;
}

void reseedScenes(std::uint64_t seed) { sceneSeed = seed; }

void beginScenes(std::uint64_t seed) {
  shownWays.clear();
  reseedScenes(seed);
}

}  // namespace engine
