#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// A place on the screen that shows the signs of several sponsors in turn.
class NativeAdSlot : public engine::Component {
 public:
  /// Shows a sign. It is the next sponsor's where the last one has been there for more than `seconds`.
  void fetch(int seconds);
  void hide() { object.hide(); }

 private:
  std::vector<engine::ui::Widget*> plates = widgets<engine::ui::Widget>("plate");
  std::size_t shown = 0;
  /// When the sign changed last, in whole seconds since the game started; -1 before the first.
  int lastRefreshedAt = -1;
};
