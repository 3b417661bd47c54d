#pragma once

#include "engine/component.hpp"
#include "engine/global.hpp"
#include "engine/ui/widget.hpp"

/// Blocks the main menu for touches until it has slid in, so that no press gets lost. It belongs on the menu's own
/// widget.
class GraphicsRaycasterHandlingOnVisible : public engine::Component {
 private:
  /// Remembers whether the menu was open in this run: the first time it slides in more slowly.
  struct Run {
    bool hasSeenMenu = false;
  };
  static inline engine::Global<Run> thisRun;

  void start() override;
  bool isVisible() const;
  engine::Routine openWhenSeen(float wait);

  engine::ui::Widget& menu = dynamic_cast<engine::ui::Widget&>(object);
};
