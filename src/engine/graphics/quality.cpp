#include "engine/graphics/quality.hpp"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/per_game.hpp"

namespace engine {

namespace {

// clang-format off
constexpr std::array<Quality, kQualityLevels> kLevels{{
    // name       resolution samples shadow towers crowd  filmic details
    {"Lowest",    1.0f,      1,      1024,  false, 0,     false, false},
    {"Low",       1.0f,      1,      1024,  false, 0,     false, false},
    {"Simple",    1.0f,      2,      1024,  true,  0.60f, true,  false},
    {"Medium",    1.0f,      4,      1536,  true,  0.80f, true,  false},
    {"Good",      1.0f,      4,      1536,  true,  1.00f, true,  true},
    {"High",      1.0f,      4,      3072,  true,  1.00f, true,  true},
    {"HD",        1.0f,      8,      4096,  true,  1.00f, true,  true},
    {"Ultra",     1.5f,      4,      4096,  true,  1.00f, true,  true},
}};
// clang-format on
PerGame<int> chosenLevel = 4;
PerGame<int> highest = kQualityLevels - 1;

}  // namespace

const Quality& quality(int level) {
  return kLevels[static_cast<std::size_t>(std::clamp(level, 0, kQualityLevels - 1))];
}
const Quality& quality() { return quality(qualityLevel()); }
int qualityLevel() { return std::min<int>(chosenLevel, highest); }
void setQualityLevel(int level) { chosenLevel = std::clamp(level, 0, kQualityLevels - 1); }
void limitQuality(int level) { highest = level; }
int highestQuality() { return highest; }
float resolutionFor(int width, int height) {
  constexpr float kMostWithoutCard = 1600 * 900;
  const float wanted = quality().resolution;
  if (highest > 0) return wanted;
  return std::min(wanted, std::sqrt(kMostWithoutCard / (static_cast<float>(width) * static_cast<float>(height))));
}

}  // namespace engine
