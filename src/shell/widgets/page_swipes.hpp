#pragma once

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

/// Two pages that a swipe turns. A list inside a page keeps its own drags. Whoever comes back to the screen finds the
/// first page.
class ScrollSwipeHandler : public engine::Component {
 public:
  bool onFirstPage() const { return scrollSnap.page() == 0; }

 private:
  void enable() override { scrollSnap.setPage(0); }

  engine::ui::Pager& scrollSnap = dynamic_cast<engine::ui::Pager&>(object);
};

/// Steps its own widget sideways, by as much as the button says.
class RightLeftScroll : public engine::Single<RightLeftScroll> {
 public:
  void nextElement(float value) { widget_.offset.x -= value; }
  void previousElement(float value) { widget_.offset.x += value; }

 private:
  engine::ui::Widget& widget_ = dynamic_cast<engine::ui::Widget&>(object);
};
