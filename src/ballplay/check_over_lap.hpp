#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Compares the places of two widgets that have the same parent. A widget reaches from its offset over its size.
class CheckOverLap : public engine::Component {
 public:
  /// True if `marker` lies between the left and the right end of `zone`.
  static bool CheckIfMarkerInGreenZone(const Widget& zone, const Widget& marker);
  /// True if neither end of `marker` lies further right than the same end of `zone`.
  static bool CheckIfMarkerInRedZone(const Widget& zone, const Widget& marker);
  static bool RectOverlaping(const Widget& a, const Widget& b);
  /// The area that `widget` covers on the screen, moved and scaled by its own pose.
  static engine::ui::Rect GetWorldSapceRect(const Widget& widget);
};
