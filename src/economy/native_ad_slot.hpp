#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// A place for one sponsor's plate after the other.
class NativeAdSlot : public engine::Component {
 public:
  /// Shows it, with the next sponsor where the last one has stood for longer than this.
  void fetch(int seconds);
  void hide() { object.hide(); }

 private:
  std::vector<engine::ui::Widget*> plates = widgets<engine::ui::Widget>("plate");
  std::size_t shown = 0;
  /// Whole seconds since the start; -1 before the first.
  int lastRefreshedAt = -1;
};
