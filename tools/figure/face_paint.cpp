// Paints the skin of faces: brows, eyes, lips, shadows and stubble. The picture is light, because the tone of the man's
// skin is multiplied with it. Where the tone must not change a colour, the picture is transparent.
#include <cmath>

#include "heads.hpp"

namespace heads {

using clay::Spot;
using engine::clamp01;

namespace {

constexpr int kSize = 400;

/// A colour on the skin, and which part of it the skin's tone does not change.
struct Paint {
  vec3 color{1};
  float own = 0;

  void shade(vec3 by, float share) { color *= glm::mix(vec3(1), by, clamp01(share)); }
  void cover(vec3 with, float share) {
    share = clamp01(share);
    // Skin that is only half covered must keep its tone, or the edges would look bright. The tone is that of fair men,
    // because most coloured hair is theirs.
    constexpr vec3 kTone{0.80f, 0.62f, 0.50f};
    const vec3 seen = glm::mix(color * glm::mix(kTone, vec3(1), own), with, share);
    own = glm::mix(own, 1.0f, share);
    color = seen / glm::mix(kTone, vec3(1), own);
  }
};

std::uint8_t byte(float v) { return static_cast<std::uint8_t>(clamp01(v) * 255 + 0.5f); }

/// Fills a part of the texture that shows no skin. `colorAt` gets the place in that part, from 0 to 1.
template <class Color>
void paintPatch(engine::Texture& picture, const kit::Area& area, Color colorAt) {
  const auto pixel = [](float share) { return static_cast<int>(std::lround(share * kSize)); };
  for (int y = pixel(area.bottom) - 1; y <= pixel(area.top()); ++y)
    for (int x = std::max(0, pixel(area.left) - 2); x <= pixel(area.right()) + 1; ++x) {
      const vec2 at = ((vec2(x, y) + 0.5f) / static_cast<float>(kSize) - vec2(area.left, area.bottom)) /
                      vec2(area.width, area.height);
      const vec3 color = colorAt(glm::clamp(at, 0.0f, 1.0f));
      if (y < kSize) picture.setPixel(x, y, {byte(color.r), byte(color.g), byte(color.b), 0});
    }
}

/// Paints hair on the skin. It looks alike on every skin: one part of the colour is the hair's, and only the other part
/// takes the skin's tone.
void growHair(Paint& paint, vec3 color, float share) {
  if (share <= 0) return;
  share = 1 - std::pow(1 - clamp01(share), 1.7f);  // hair casts shadows on the skin between it
  constexpr vec3 kGamma(2.2f);                     // colours are mixed as light
  const bool isFair = color.r + color.g + color.b > 0.8f;
  const vec3 tone = isFair ? vec3(0.60f, 0.34f, 0.21f) : vec3(0.30f, 0.15f, 0.09f);  // of most men with such hair
  const vec3 below = glm::pow(paint.color, kGamma) * (1 - share), hair = glm::pow(color, kGamma) * share;
  const vec3 own = below * paint.own + hair, all = below + hair;
  const vec3 seen = own + below * (1 - paint.own) * tone;
  paint.own = (own.r + own.g + own.b) / (all.r + all.g + all.b);
  paint.color = glm::pow(seen / glm::mix(tone, vec3(1), paint.own), 1.0f / kGamma);
}

/// 0 on the throat and on the lower side of the chin, which share a part of the texture and must look alike, and 1
/// above them.
float aboveThroat(vec3 p) { return glm::smoothstep(1.574f, 1.594f, p.y); }

/// The lines of age, where a face folds most: on the forehead, between the brows, beside and below the eyes,
/// and from the nose to the corners of the mouth.
void paintAge(Paint& paint, vec3 p, const Man& man) {
  if (p.z < 0.03f) return;
  const float side = std::abs(p.x), old = clamp01((man.age - 0.15f) / 0.85f);
  constexpr vec3 kFold{0.66f, 0.56f, 0.54f};
  const auto within = [](float from, float to, float soft, float at) {
    return glm::smoothstep(from - soft, from + soft, at) * glm::smoothstep(to + soft, to - soft, at);
  };
  const auto line = [](float off, float half) { return clamp01(1 - std::abs(off) / half); };
  // Each man has some of these lines deeper than others.
  const auto deep = [&](unsigned which, float least, float most) {
    return old * glm::mix(least, most, ownShare(man, which));
  };
  const float wave = 1.3f * std::cos(side * 75) + 2 * clay::bumps(p * vec3(1, 0, 0), 0.030f, 11);
  const float rows = p.y * glm::mix(460.0f, 680.0f, ownShare(man, 31)) + 6 * ownShare(man, 32);
  paint.shade(kFold, clamp01(std::sin(rows + wave) * 2.2f - 1.2f) * within(1.724f, 1.750f, 0.006f, p.y) *
                         glm::smoothstep(0.045f, 0.020f, side) * deep(30, 0.15f, 0.70f));
  paint.shade(kFold, line(side - 0.0058f, 0.0014f) * within(1.700f, 1.714f, 0.003f, p.y) * deep(33, 0.1f, 0.9f));
  // Crow's feet run outwards from the corner of the eye like the spokes of a wheel.
  const vec2 off{side - 0.0490f, p.y - kEye.y};
  const float spoke = std::cos(std::atan2(off.y, off.x) * 8);
  paint.shade(kFold, clamp01(spoke * 1.5f - 0.5f) * within(0.0030f, 0.0110f, 0.0030f, glm::length(off)) *
                         clamp01(off.x * 300) * deep(34, 0.1f, 0.5f));
  const vec2 bag{(side - kEye.x) / 0.0165f, p.y - kEye.y + 0.0115f};
  paint.shade(kFold,
              clamp01(1 - bag.x * bag.x) * line(bag.y - 0.0035f * bag.x * bag.x, 0.0028f) * deep(35, 0.2f, 0.9f));
  // The fold from the nose to the corner of the mouth is dark on its inner side, and soft towards the cheek.
  const float fold = side - 0.0185f - (1.650f - p.y) * 0.42f;
  paint.shade(kFold, clamp01(fold < 0 ? 1 + fold / 0.0022f : 1 - fold / 0.0060f) * within(1.622f, 1.652f, 0.010f, p.y) *
                         (0.12f + deep(36, 0.5f, 1.0f)));
}

void paintSkin(Paint& paint, const Spot& spot, const Man& man) {
  const vec3 p = spot.at;
  const vec3 mirrored{std::abs(p.x), p.y, p.z};
  const auto near = [&](vec3 at, vec3 size) { return clamp01(1.5f - glm::length((mirrored - at) / size)); };
  const bool isFair = man.name[0] == 'f';
  const float ruddy = glm::mix(0.25f, isFair ? 0.75f : 0.40f, ownShare(man, 14));
  paint.color = vec3(0.97f) - 0.05f * clay::bumps(p, 0.0035f) - 0.07f * clay::bumps(p, 0.016f, 1);
  // Cheeks, nose and ears are red from the blood in them, and the skin around the eyes is dark.
  paint.shade({1.02f, 0.84f, 0.81f}, near({0.042f, 1.655f, 0.076f}, vec3(0.022f)) * ruddy);
  paint.shade({1.02f, 0.85f, 0.81f}, near({0, 1.652f, 0.118f}, vec3(0.016f)) * ruddy);
  paint.shade({1.02f, 0.85f, 0.81f}, near({0.083f, 1.680f, -0.012f}, vec3(0.026f)) * ruddy);
  paint.shade({0.84f, 0.74f, 0.73f}, near(kEye + vec3(0, 0.002f, 0.010f), {0.021f, 0.013f, 0.030f}) * 0.7f);
  // The brow shades the inner corner of the eye.
  paint.shade({0.62f, 0.52f, 0.50f}, near({0.0165f, 1.6965f, 0.088f}, {0.0065f, 0.0075f, 0.016f}) * 0.6f);
  paint.shade({0.72f, 0.62f, 0.60f}, near({0, 1.6025f, 0.100f}, {0.013f, 0.0040f, 0.014f}) * 0.5f);  // below the lip
  if (isFair && man.hairColor.r > 0.4f) {
    const float freckles = clamp01((clay::bumps(p, 0.0017f, 13) - 0.60f) * 4);
    paint.shade({0.82f, 0.68f, 0.57f}, freckles * near({0.022f, 1.664f, 0.092f}, {0.036f, 0.024f, 0.040f}) * 0.55f);
  }
  const float own = aboveThroat(p), hollow = own * spot.hollow;
  paint.shade(vec3(0.55f, 0.45f, 0.42f), std::min(hollow, 0.55f) * 0.75f * (1 - 0.8f * onEar(p)));
  paint.color *= 1 + 0.10f * clamp01(-hollow * 2);
  paint.color *= 0.93f + 0.07f * own * spot.normal.y;
  // The throat is plain, as the skin below it takes its colour from there.
  paint.color = glm::mix(paint.color, vec3(0.88f), glm::smoothstep(1.565f, 1.540f, p.y));
  paintAge(paint, p, man);
}

void paintLips(Paint& paint, vec3 p) {
  const float side = std::abs(p.x), up = p.y - kMouth - mouthRise(side);
  const float bow = up > 0 ? 0.0084f - 0.0020f * std::exp(-std::pow(side / 0.0022f, 2.0f)) : 0.0088f;
  const float inside = 1 - std::hypot(p.x / 0.0238f, up / bow);
  paint.shade(up > 0 ? vec3(0.80f, 0.64f, 0.62f) : vec3(0.90f, 0.73f, 0.71f), inside * 5);
  paint.shade(vec3(0.35f, 0.24f, 0.24f),
              clamp01(1.4f - std::abs(up) / 0.0011f) * glm::smoothstep(0.0245f, 0.021f, side));
  paint.shade(vec3(0.58f, 0.46f, 0.44f), 1.5f - std::hypot(side - 0.0250f, up) / 0.0026f);  // the corners lie deep
}

void paintBeard(Paint& paint, vec3 p, const Man& man) {
  const float area = beardArea(p, man);
  if (area <= -0.006f) return;
  const float grain = clay::bumps(p * vec3(1, 0.5f, 1), 0.0012f, 3), old = greyness(man);
  const float edge = glm::smoothstep(-0.0040f, 0.0060f, area + 0.002f * (grain - 0.5f));
  // On a bald head the beard ends softly beside the ears. Other men's grows into their sideburns.
  float end = man.hair == Hair::bald || man.hair == Hair::shaved ? glm::smoothstep(1.688f, 1.660f, p.y) : 1;
  if (man.beard == Beard::shaven || man.beard == Beard::stubble) end *= aboveThroat(p);
  const float cover[] = {0, 0.22f, 0.78f, 0.97f, 0.90f, 0.95f, 0.97f};
  const float fair = glm::smoothstep(0.6f, 1.1f, man.hairColor.r + man.hairColor.g + man.hairColor.b);
  const float shadow = (man.beard == Beard::shaven ? 0.10f + 0.14f * man.age : 0.5f) * (1 - 0.7f * fair);
  const auto kind = static_cast<std::size_t>(man.beard);
  paint.shade(glm::mix(vec3(0.66f, 0.61f, 0.60f), man.hairColor, 0.25f), end * edge * shadow * (0.55f + 0.9f * grain));
  // The first grey is spread evenly, or it would look like mould.
  const float grey = old * (0.24f + 1.6f * old * (clay::bumps(p * vec3(1, 0.4f, 1), 0.0016f, 6) - 0.5f));
  growHair(paint, strand(man.hairColor, 0.25f + 0.5f * grain, grey), end * edge * cover[kind] * (0.85f + 0.3f * grain));
}

void paintScalp(Paint& paint, vec3 p, const Man& man) {
  if (man.hair == Hair::bald || onEar(p) > 0.5f) return;
  const float grain = clay::bumps(p * vec3(1, 0.5f, 1), 0.0014f, 4);
  // Hair begins at once at the forehead, and is faded at temples and neck.
  const float fade = glm::mix(0.015f, 0.005f, glm::smoothstep(1.730f, 1.755f, p.y));
  const auto within = [&](Hair style) {
    const float over = style == Hair::mohawk ? 0.009f : fade;
    const float area = scalp(p, style) - 0.02f * onEar(p);
    const float faded = glm::smoothstep(-over, 0.25f * over, area + 0.2f * over * (grain - 0.5f));
    const float front = browLine(p, style);
    if (front <= 0) return faded;
    // Strands of different lengths, thinner towards their ends.
    const float strands = clay::bumps(p * vec3(1, 0.15f, 0.5f), 0.0021f, 22),
                tufts = clay::bumps(p * vec3(1, 0.4f, 1), 0.009f, 21);
    const float longer = area + 0.007f * (strands - 0.5f) + 0.009f * (tufts - 0.5f);
    return glm::mix(faded, clamp01((longer + 0.0105f) / 0.0085f), front);
  };
  if (man.hair == Hair::patka) {
    growHair(paint, strand(man.hairColor, 0.2f + 0.35f * grain, 0), within(Hair::crop));
    return growHair(paint, clothColor(man), clamp01(scalp(p, man.hair) / 0.001f));
  }
  const bool showsSkin = man.hair == Hair::shaved || man.hair == Hair::mohawk || man.hair == Hair::braids;
  if (showsSkin)  // hair so short shows its dark roots
    growHair(paint, strand(man.hairColor * 0.62f, 0.2f + 0.4f * grain, 0),
             within(Hair::crop) * (0.46f + 0.24f * grain));
  if (man.hair == Hair::shaved) return;
  // Hair throws its shadow on the forehead and the temples.
  paint.shade({0.70f, 0.58f, 0.55f}, glm::smoothstep(-0.009f, 0.0f, scalp(p, man.hair)) * clamp01(p.z * 30) * 0.7f);
  const vec3 color = headColor(man, p);
  // As beside it on the mesh, which has the sky above it on the forehead.
  const float light =
      glm::mix(0.20f + 0.35f * browLine(p, man.hair), 0.45f, clamp01(color.r + color.g + color.b - 0.3f));
  const float old = greyness(man);
  const float grey = old * 1.3f * (clay::bumps(p * vec3(1, 0.4f, 1), 0.0016f, 7) - 0.35f);
  growHair(paint, strand(color, light + 0.35f * (grain - 0.2f), grey), within(man.hair));
}

/// Sun cream: a streak over the nose and under both eyes.
void paintZinc(Paint& paint, vec3 p) {
  const float side = std::abs(p.x), middle = 1.6680f - 2.0f * side * side;
  const float inside = std::min(0.0065f - std::abs(p.y - middle), 0.052f - side);
  paint.cover(vec3(0.90f, 0.89f, 0.86f), clamp01(inside / 0.003f) * (0.70f + 0.25f * clay::bumps(p, 0.004f, 6)));
}

void paintBrow(Paint& paint, vec3 p, const Man& man) {
  const float along = (std::abs(p.x) - 0.0105f) / 0.0400f;
  if (along < -0.05f || along > 1.1f) return;
  const float high = 1.7046f + 0.0030f * ownShare(man, 11), arch = glm::mix(0.0036f, 0.0080f, ownShare(man, 12));
  const float middle = high + arch * std::sin(clamp01(along) * 2.5f) - 0.0012f * along;
  const float round = glm::smoothstep(-0.12f, 0.16f, along);  // the inner end
  const float bushy = glm::mix(0.75f, 1.30f, ownShare(man, 13)) + 0.15f * man.pulls[brow];
  const float half = 0.0052f * round * (1 - 0.60f * along) * bushy;
  const float hair = clay::bumps(vec3(p.x * 1.2f + p.y * 0.8f, p.y * 0.35f, 0), 0.0009f, 5);
  const float inside = clamp01((half - std::abs(p.y - middle)) / 0.0016f + 0.2f);
  growHair(paint, glm::mix(man.hairColor, vec3(0.17f, 0.105f, 0.065f), 0.62f),
           inside * clamp01(along * 7 + 0.3f) * clamp01((1 - along) * 5) * (0.55f + 0.6f * hair));
}

void paintEye(Paint& paint, vec3 p, const Man& man) {
  const vec2 off{std::abs(p.x) - kEye.x, p.y - kEye.y};
  const float t = off.x / kEyeWide;
  if (std::abs(t) > 1.35f || std::abs(off.y) > 0.014f) return;
  const auto [lower, upper] = openEye(t);
  const float open = clamp01(std::min(upper - off.y, off.y - lower) / 0.0006f + 0.5f) * (std::abs(t) < 1 ? 1.0f : 0.0f);
  const float shadow = clamp01((upper - off.y) / 0.0035f);  // the shadow under the upper lid
  paint.cover(vec3(0.42f, 0.37f, 0.35f) * (0.50f + 0.50f * shadow) * (1 - 0.30f * std::abs(t)), open);
  const float r = glm::length(off - vec2(0, 0.0006f)) / 0.0074f;
  paint.cover(man.eyeColor * (0.65f + 0.75f * r * r) * (0.6f + 0.4f * shadow), open * clamp01((1 - r) * 9));
  paint.cover(vec3(0.015f), open * clamp01((1 - r) * 5) * clamp01((r - 0.82f) * 9) * 0.8f);
  paint.cover(vec3(0.012f), open * clamp01((0.42f - r) * 12));
  const vec2 glint{p.x - std::copysign(kEye.x, p.x) + 0.0019f, off.y - 0.0024f};
  paint.cover(vec3(0.80f), open * clamp01(1.6f - glm::length(glint) / 0.0009f));
  // The lashes, and the fold of the lid above them.
  const float past = clamp01((1.12f - std::abs(t)) * 8);
  paint.cover(vec3(0.035f, 0.028f, 0.026f),
              past * clamp01(1.5f - std::abs(off.y - upper - 0.0003f) / 0.00085f) * 0.95f);
  paint.shade(vec3(0.50f, 0.40f, 0.38f), past * clamp01(1.3f - std::abs(off.y - lower + 0.0002f) / 0.0007f) * 0.8f);
  paint.shade(vec3(0.62f, 0.52f, 0.50f), past * clamp01(1.3f - std::abs(off.y - upper - 0.0036f) / 0.0010f) * 0.7f);
}

/// The eyeball behind the lids, seen from the front.
void paintEyeball(engine::Texture& picture, const Man& man) {
  const auto shade = [&](vec2 at) {
    const float edge = eyeRadius(glm::radians(kIris)), r = glm::length(at) / edge;
    vec3 color(0.64f, 0.60f, 0.57f);
    const float rays = clay::bumps(vec3(std::atan2(at.y, at.x) * 6, 0, 0), 0.5f) - 0.5f;
    const vec3 iris = glm::mix(man.eyeColor, vec3(0.25f), 0.15f) * (0.70f + 0.85f * r * r + 0.50f * rays);
    color = glm::mix(color, iris, clamp01((1.01f - r) * 14));
    color = glm::mix(color, vec3(0.02f), clamp01(1 - std::abs(r - 0.93f) / 0.09f) * 0.75f);
    color = glm::mix(color, vec3(0.010f), clamp01((0.45f - r) * 14));
    const vec2 glint = at - vec2(0.22f, 0.30f);
    return glm::mix(color, vec3(0.95f), clamp01(1.4f - glm::length(glint) / 0.065f));
  };
  paintPatch(picture, kEyePatch, [&](vec2 at) { return shade(at * 2.0f - 1.0f); });
}

void paintTeeth(engine::Texture& picture) {
  constexpr vec3 kRed{0.55f, 0.26f, 0.25f};
  paintPatch(picture, kGums, [&](vec2) { return kRed; });
  paintPatch(picture, kTeeth, [&](vec2 at) {
    // Ten teeth, the middle ones the widest, and the gums with their curved edge.
    const float t = at.x * 2 - 1, along = std::asin(std::clamp(t, -1.0f, 1.0f)) / 1.5708f * 0.35f + t * 0.65f;
    const float tooth = std::abs(along) * 5, gap = std::abs(tooth - std::round(tooth));
    const float gum = clamp01((at.y - 0.80f + 0.25f * std::pow(2 * (0.5f - gap), 2.0f)) * 8);
    vec3 color = vec3(0.86f, 0.83f, 0.75f) * (0.62f + 0.38f * clamp01(gap * 9)) * (1 - 0.12f * at.y);
    return glm::mix(color, kRed, gum);
  });
}

/// Points beside the unwrapped skin take the colour of the nearest skin in their row. Otherwise the seams would be
/// visible.
void fillRows(std::vector<engine::Pixel>& pixels, const std::vector<Spot>& spots) {
  for (std::size_t middle = kSize / 2; middle < pixels.size(); middle += kSize) {
    if (!spots[middle].known && middle > pixels.size() / 2) pixels[middle] = pixels[middle - kSize];  // top of the head
    for (std::size_t off = 1; off < kSize / 2; ++off) {
      if (!spots[middle + off].known) pixels[middle + off] = pixels[middle + off - 1];
      if (!spots[middle - off].known) pixels[middle - off] = pixels[middle - off + 1];
    }
  }
}

}  // namespace

engine::Texture paintFace(const Man& man, const Mesh& skin) {
  static const std::vector<Spot> spots = clay::spotsOf(skin, sculpture(), kSize);
  engine::Texture picture(man.name, kSize, kSize, {215, 200, 195, 255});
  auto& pixels = picture.edit();
  for (std::size_t i = 0; i < spots.size(); ++i) {
    const Spot& spot = spots[i];
    if (!spot.known) continue;
    Paint paint;
    paintSkin(paint, spot, man);
    const bool isFront = spot.at.z > 0.045f;
    if (isFront) paintLips(paint, spot.at);
    paintBeard(paint, spot.at, man);
    paintScalp(paint, spot.at, man);
    if (isFront && man.mark == Mark::zinc) paintZinc(paint, spot.at);
    if (isFront) paintBrow(paint, spot.at, man), paintEye(paint, spot.at, man);
    pixels[i] = {byte(paint.color.r), byte(paint.color.g), byte(paint.color.b), byte(1 - paint.own)};
  }
  fillRows(pixels, spots);
  paintEyeball(picture, man);
  paintTeeth(picture);
  return picture;
}

}  // namespace heads
