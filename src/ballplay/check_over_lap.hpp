#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// How two widgets with the same parent lie to each other, each from its offset over its size.
class CheckOverLap : public engine::Component {
 public:
  using Widget = engine::ui::Widget;

  /// The marker lies within the zone from side to side.
  static bool CheckIfMarkerInGreenZone(const Widget& zone, const Widget& marker);
  /// Neither end of the marker lies further right than that of the zone.
  static bool CheckIfMarkerInRedZone(const Widget& zone, const Widget& marker);
  static bool RectOverlaping(const Widget& a, const Widget& b);
  /// On the screen, as its own pose moves and scales it.
  static engine::ui::Rect GetWorldSapceRect(const Widget& widget);
};
