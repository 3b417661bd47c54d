#include "ballplay/check_over_lap.hpp"

#include <fmt/format.h>

#include "core/debugging/my_debug.hpp"

using engine::vec2;
using engine::ui::Widget;

namespace {

vec2 endOf(const Widget& widget) { return widget.offset + widget.size; }

void logExtents(const Widget& zone, const Widget& marker) {
  MyDebug::log(fmt::format("rect1 min {} {}", zone.offset.x, endOf(zone).x));
  MyDebug::log(fmt::format("rect2 min {} {}", marker.offset.x, endOf(marker).x));
}

}  // namespace

bool CheckOverLap::CheckIfMarkerInGreenZone(const Widget& zone, const Widget& marker) {
  logExtents(zone, marker);
  return zone.offset.x <= marker.offset.x && endOf(zone).x >= endOf(marker).x;
}

bool CheckOverLap::CheckIfMarkerInRedZone(const Widget& zone, const Widget& marker) {
  logExtents(zone, marker);
  return zone.offset.x >= marker.offset.x && endOf(zone).x >= endOf(marker).x;
}

bool CheckOverLap::RectOverlaping(const Widget& a, const Widget& b) {
  return glm::all(glm::lessThan(a.offset, endOf(b))) && glm::all(glm::lessThan(b.offset, endOf(a)));
}

engine::ui::Rect CheckOverLap::GetWorldSapceRect(const Widget& widget) {
  const engine::ui::Rect laidOut = widget.rect();
  const vec2 size = laidOut.size * glm::abs(vec2(widget.localPose().scale));
  return {laidOut.centre() + vec2(widget.localPose().position) - size / 2.0f, size};
}

ENGINE_COMPONENT(CheckOverLap)
