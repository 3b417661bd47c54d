#include <fmt/format.h>

#include "core/debugging/my_debug.hpp"
#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

using engine::vec2;
using engine::ui::Widget;

namespace {

vec2 endOf(const Widget& widget) { return widget.offset + widget.size; }

void logExtents(const Widget& zone, const Widget& marker) {
  MyDebug::log(fmt::format("rect1 min {} {}", zone.offset.x, endOf(zone).x));
  MyDebug::log(fmt::format("rect2 min {} {}", marker.offset.x, endOf(marker).x));
}

}  // namespace

/// Compares the places of two widgets that have the same parent. A widget reaches from its offset over its size.
class CheckOverLap : public engine::Component {
 public:
  /// True if `marker` lies between the left and the right end of `zone`.
  static bool CheckIfMarkerInGreenZone(const Widget& zone, const Widget& marker) {
    logExtents(zone, marker);
    return zone.offset.x <= marker.offset.x && endOf(zone).x >= endOf(marker).x;
  }

  /// True if neither end of `marker` lies further right than the same end of `zone`.
  static bool CheckIfMarkerInRedZone(const Widget& zone, const Widget& marker) {
    logExtents(zone, marker);
    return zone.offset.x >= marker.offset.x && endOf(zone).x >= endOf(marker).x;
  }

  static bool RectOverlaping(const Widget& a, const Widget& b) {
    return glm::all(glm::lessThan(a.offset, endOf(b))) && glm::all(glm::lessThan(b.offset, endOf(a)));
  }

  /// The area that `widget` covers on the screen, moved and scaled by its own pose.
  static engine::ui::Rect GetWorldSapceRect(const Widget& widget) {
    const engine::ui::Rect laidOut = widget.rect();
    const vec2 size = laidOut.size * glm::abs(vec2(widget.localPose().scale));
    return {laidOut.centre() + vec2(widget.localPose().position) - size / 2.0f, size};
  }
};

ENGINE_COMPONENT(CheckOverLap)
