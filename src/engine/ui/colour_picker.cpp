#include "engine/ui/colour_picker.hpp"

#include <algorithm>
#include <cmath>

#include "engine/ui/painter.hpp"

namespace engine::ui {

namespace {

constexpr float kStripHeight = 24, kStripGap = 8, kRadius = 6;

Colour pureHue(float hue) {
  const auto part = [hue](float shift) { return clamp01(std::abs(std::fmod(hue * 6 + shift, 6.0f) - 3) - 1); };
  return {part(0), part(4), part(2), 1};
}

}  // namespace

ColourPicker::ColourPicker(std::string widgetName, Object* parent) : Widget(std::move(widgetName), parent) {
  blocks = true;
}

Colour ColourPicker::chosen() const {
  const vec3 full = glm::mix(vec3(1), vec3(pureHue(hue_)), strength_) * light_;
  return {full, 1};
}

void ColourPicker::choose(Colour colour) {
  const float most = std::max({colour.r, colour.g, colour.b}), least = std::min({colour.r, colour.g, colour.b});
  light_ = most;
  strength_ = most > 0 ? (most - least) / most : 0;
  if (most <= least) return;  // a grey keeps the hue
  const float range = most - least;
  const float sixths = most == colour.r   ? (colour.g - colour.b) / range
                       : most == colour.g ? (colour.b - colour.r) / range + 2
                                          : (colour.r - colour.g) / range + 4;
  hue_ = (sixths < 0 ? sixths + 6 : sixths) / 6;
}

Rect ColourPicker::shades() const {
  const Rect own = rect();
  return {own.at, {own.size.x, own.size.y - kStripHeight - kStripGap}};
}

Rect ColourPicker::strip() const {
  const Rect own = rect();
  return {{own.at.x, own.end().y - kStripHeight}, {own.size.x, kStripHeight}};
}

void ColourPicker::touchBegan(const Touch& touch, vec2 point) {
  onStrip_ = point.y >= strip().at.y - kStripGap / 2;
  touchMoved(touch, point);
}

void ColourPicker::touchMoved(const Touch&, vec2 point) {
  const Rect area = onStrip_ ? strip() : shades();
  const vec2 share = glm::clamp((point - area.at) / area.size, vec2(0), vec2(1));
  if (onStrip_)
    hue_ = std::min(share.x, 0.999f);  // the right end would be the same red as the left one
  else
    strength_ = share.x, light_ = 1 - share.y;
  changed.raise(chosen());
}

void ColourPicker::draw(Painter& to, const Rect&) const {
  const auto fade = [&to](const Rect& area, Colour from, Colour end, bool across, float radius = 0) {
    Style style;
    style.fill = from, style.fillEnd = end, style.fillAcross = across, style.radius = radius;
    to.shape(area, style);
  };
  const Rect area = shades(), hues = strip();
  to.box(area, pureHue(hue_), kRadius);
  fade(area, kWhite, {1, 1, 1, 0}, true, kRadius);
  fade(area, kClear, {0, 0, 0, 1}, false, kRadius);
  constexpr int kParts = 6;
  const vec2 part{hues.size.x / kParts, hues.size.y};
  for (int i = 0; i < kParts; ++i) {
    const auto at = static_cast<float>(i);
    fade({hues.at + vec2(part.x * at, 0), part}, pureHue(at / kParts), pureHue((at + 1) / kParts), true);
  }
  const auto knob = [&to](vec2 at, Colour colour) { to.circle(at, 10, colour, kWhite, 3); };
  knob(area.at + area.size * vec2(strength_, 1 - light_), chosen());
  knob({hues.at.x + hues.size.x * hue_, hues.centre().y}, pureHue(hue_));
}

}  // namespace engine::ui
