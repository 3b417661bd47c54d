#pragma once

#include "engine/component.hpp"
#include "engine/global.hpp"
#include "engine/ui/widget.hpp"

/// Keeps fingers from the main menu until it has been on the screen for a moment: for the time of its entrance, so that
/// no press seems lost. It stands on the menu's own widget.
class GraphicsRaycasterHandlingOnVisible : public engine::Component {
 private:
  /// The first menu of a run comes in more slowly.
  struct Run {
    bool hasSeenMenu = false;
  };
  static inline engine::Global<Run> thisRun;

  void start() override;
  bool isVisible() const;
  engine::Routine openWhenSeen(float wait);

  engine::ui::Widget& menu = dynamic_cast<engine::ui::Widget&>(object);
};
