#include "presentation/ground/crowd_art.hpp"

#include <array>

#include "engine/random.hpp"
#include "match/match.hpp"
#include "presentation/ground/crowd_sprite_generator.hpp"
#include "presentation/ground/sign_painting.hpp"
#include "presentation/ground/stadium_plan.hpp"
#include "teams/look/kit_painter.hpp"
#include "teams/team.hpp"

using engine::Pixel;
using engine::Texture;
using engine::vec2;
using engine::vec3;

namespace {

Pixel toPixel(vec3 color) {
  const auto part = [](float share) { return static_cast<std::uint8_t>(engine::clamp01(share) * 255); };
  return {part(color.r), part(color.g), part(color.b), 255};
}

/// The sides of the match. Most people are for the first one: that to which the ground belongs, or else yours.
std::array<const Team*, 2> sides() {
  if (!Match::mmd) return {};
  const Team *const yours = Match::mmd->yourTeam.get(), *const theirs = Match::mmd->opponentTeam.get();
  const auto& ground = stadium_plan::ground(Match::mmd->SelectedStadiumInMatch.id);
  const auto isHome = [&](const Team* side) { return side && ground.belongsTo(side->displayName); };
  if (isHome(theirs) && !isHome(yours)) return {theirs, yours};
  return {yours, theirs};
}

// People, painted for slow machines. A pixel tells how much of it is cloth, skin and hair.

constexpr int kPeople = 8;
constexpr glm::ivec2 kPixels{32, 128};
constexpr vec2 kSeat{0.59f, 2.2f};  // metres that one picture of a person shows

enum class Stance { sits, claps, clapped, cheers };
constexpr int kStances = 4;

/// A line with round ends, in metres from the middle of a seat's floor.
struct BrushStroke {
  vec2 from, to;
  float radius;
  vec3 what;
};
constexpr vec3 kCloth{1, 0, 0}, kSleeve{0.8f, 0, 0}, kSkin{0, 1, 0}, kHair{0, 0, 1}, kLegs{0.04f, 0, 0.9f};

std::vector<BrushStroke> person(int number, Stance stance) {
  const auto vary = [number](int what) { return static_cast<float>((number * 37 + what * 53) % 17) / 8 - 1; };
  const float lean = 0.025f * vary(1), wide = 1 + 0.1f * vary(2);
  const float hips = stance == Stance::cheers ? 0.9f : 0.48f, shoulders = hips + 0.42f + 0.04f * vary(3);
  std::vector<BrushStroke> all;
  for (const float side : {-1.0f, 1.0f}) {
    all.push_back({{side * 0.1f, 0.05f}, {side * 0.085f, hips}, 0.075f, kLegs});
    all.push_back({{side * 0.06f, hips + 0.1f}, {lean + side * 0.1f * wide, shoulders - 0.03f}, 0.1f, kCloth});
  }
  const vec2 head{lean * 2, shoulders + 0.2f};
  all.push_back({{lean, shoulders + 0.06f}, head, 0.045f, kSkin * 0.7f});
  all.push_back({head + vec2(0, 0.02f), head + vec2(0, 0.04f), 0.092f, kHair});
  all.push_back({head - vec2(0, 0.035f), head - vec2(0, 0.005f), 0.074f, kSkin});
  for (const float side : {-1.0f, 1.0f}) {
    const vec2 shoulder{lean + side * 0.18f * wide, shoulders - 0.02f};
    const vec2 elbow{side * 0.23f, shoulders + (stance == Stance::cheers ? 0.24f : -0.25f)};
    const vec2 hand = stance == Stance::cheers    ? vec2(side * (0.19f + 0.04f * vary(4)), shoulders + 0.52f)
                      : stance == Stance::claps   ? vec2(side * 0.15f, shoulders - 0.04f)
                      : stance == Stance::clapped ? vec2(side * 0.025f, shoulders - 0.04f)
                                                  : vec2(side * (0.09f + 0.04f * vary(4)), hips + 0.06f);
    all.push_back({shoulder, elbow, 0.052f, kSleeve});
    all.push_back({elbow, hand, 0.038f, kSkin * 0.9f});
  }
  return all;
}

/// Returns the colour at a point: that of the last stroke that covers it, darker towards the stroke's edge.
Pixel seen(const std::vector<BrushStroke>& strokes, vec2 at) {
  for (auto stroke = strokes.rbegin(); stroke != strokes.rend(); ++stroke) {
    const vec2 along = stroke->to - stroke->from;
    const float share = engine::clamp01(glm::dot(at - stroke->from, along) / glm::dot(along, along));
    const float away = glm::distance(at, stroke->from + along * share) / stroke->radius;
    if (away < 1) return toPixel(stroke->what * (1 - 0.25f * away * away));
  }
  return {};
}

engine::TexturePtr painted(int number, Stance stance) {
  const std::vector<BrushStroke> strokes = person(number, stance);
  auto sprite = std::make_shared<Texture>("person", kPixels.x, kPixels.y);
  for (int y = 0; y < kPixels.y; ++y)
    for (int x = 0; x < kPixels.x; ++x)
      sprite->setPixel(x, y, seen(strokes, ((vec2(x, y) + 0.5f) / vec2(kPixels) - vec2(0.5f, 0)) * kSeat));
  return sprite;
}

/// Paints all people in one stance, then all in the next.
void paintPeople(Texture& strip) {
  std::vector<engine::TexturePtr> sprites;
  for (const Stance stance : {Stance::sits, Stance::claps, Stance::clapped, Stance::cheers})
    for (int number = 0; number < kPeople; ++number) sprites.push_back(painted(number, stance));
  strip.copyPixels(*CrowdSpriteGenerator::MergeSprite(sprites), 0, 0, strip.width(), strip.height(), 0, 0);
}

engine::TexturePtr people() {
  auto strip = std::make_shared<Texture>("people", kPixels.x * kPeople * kStances, kPixels.y, paintPeople);
  strip->isColor = strip->repeats = false;
  return strip;
}

[[maybe_unused]] const bool kHasCrowdArt = [] {
  engine::registerTexture("Textures/HalfAnimated_v3", people);
  return true;
}();

}  // namespace

engine::TexturePtr crowd_art::wardrobe() {
  constexpr std::array<vec3, 8> kEveryDay{{{0.9f, 0.9f, 0.88f},
                                           {0.8f, 0.82f, 0.86f},
                                           {0.1f, 0.1f, 0.12f},
                                           {0.14f, 0.18f, 0.3f},
                                           {0.45f, 0.45f, 0.47f},
                                           {0.66f, 0.16f, 0.14f},
                                           {0.7f, 0.62f, 0.5f},
                                           {0.55f, 0.68f, 0.82f}}};
  const auto& ground = stadium_plan::ground(Match::mmd ? Match::mmd->SelectedStadiumInMatch.id : "");
  engine::Random& random = engine::looseRandom();
  std::vector<Pixel> shirts;
  const auto add = [&](std::size_t count, vec3 color) {
    while (count-- > 0)
      shirts.push_back(toPixel(glm::mix(color, vec3(0.5f), random.range(0.0f, 0.2f)) * random.range(0.78f, 1.0f)));
  };
  const auto [most, others] = sides();
  add(22, shirtColour(most ? most->teamId : "").value_or(ground.shirts[0]));
  add(8, shirtColour(others ? others->teamId : "").value_or(ground.shirts[1]));
  for (const vec3& shirt : ground.shirts) add(2, shirt);
  for (const vec3& shirt : kEveryDay) add(3, shirt);

  auto texture = std::make_shared<Texture>("wardrobe", static_cast<int>(shirts.size()), 1);
  texture->edit() = shirts;
  texture->smooth = texture->mipmaps = false;
  return texture;
}

engine::TexturePtr crowd_art::flags() {
  constexpr glm::ivec2 kFlag{48, 32};
  auto texture = std::make_shared<Texture>("flags", kFlag.x * 2, kFlag.y, Pixel{235, 235, 235, 255});
  texture->repeats = false;
  float left = 0;
  for (const Team* side : sides()) {
    if (side) drawFlag(*texture, side->flag, {left, 0}, kFlag);
    left += kFlag.x;
  }
  return texture;
}
