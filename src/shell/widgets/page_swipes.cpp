#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

/// Two pages that the player swipes between. A list inside a page can still be dragged. The first page is shown each
/// time the screen opens.
class ScrollSwipeHandler : public engine::Component {
 public:
  bool onFirstPage() const { return scrollSnap.page() == 0; }

 private:
  void enable() override { scrollSnap.setPage(0); }

  engine::ui::Pager& scrollSnap = dynamic_cast<engine::ui::Pager&>(object);
};

/// Moves its widget sideways. The buttons pass the distance.
class RightLeftScroll : public engine::Single<RightLeftScroll> {
 public:
  void nextElement(float value) { widget_.offset.x -= value; }
  void previousElement(float value) { widget_.offset.x += value; }

 private:
  Widget& widget_ = dynamic_cast<Widget&>(object);
};

ENGINE_COMPONENT(ScrollSwipeHandler)
ENGINE_COMPONENT(RightLeftScroll, ACTIONS(nextElement, previousElement))
