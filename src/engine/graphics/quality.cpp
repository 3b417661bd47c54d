#include "engine/graphics/quality.hpp"

#include <algorithm>
#include <array>

namespace engine {

namespace {

// clang-format off
constexpr std::array<Quality, kQualityLevels> kLevels{{
    // name       resolution samples shadows flood crowd  filmic details
    {"Lowest",    1.0f,      1,      1024,   0,    0.35f, false, false},
    {"Very low",  1.0f,      1,      1024,   0,    0.5f,  false, false},
    {"Low",       1.0f,      2,      1024,   4,    0.6f,  true,  false},
    {"Medium",    1.0f,      4,      2048,   4,    0.8f,  true,  false},
    {"High",      1.0f,      4,      2048,   4,    1.0f,  true,  true},
    {"Very high", 1.0f,      4,      3072,   4,    1.0f,  true,  true},
    {"Highest",   1.0f,      8,      4096,   4,    1.0f,  true,  true},
    {"Ultra",     1.5f,      4,      4096,   4,    1.0f,  true,  true},
}};
// clang-format on
int current = 4;

}  // namespace

const Quality& quality(int level) {
  return kLevels[static_cast<std::size_t>(std::clamp(level, 0, kQualityLevels - 1))];
}
const Quality& quality() { return quality(current); }
int qualityLevel() { return current; }
void setQualityLevel(int level) { current = std::clamp(level, 0, kQualityLevels - 1); }

}  // namespace engine
