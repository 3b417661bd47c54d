#include "shell/widgets/scroll_auto_adjust.hpp"

#include "engine/ui/read.hpp"

ENGINE_COMPONENT(ScrollAutoAdjust, ACTIONS(NextScreen, PreviousScreen))

void ScrollAutoAdjust::configure(const engine::Attributes& attributes) {
  engine::ui::Reader{attributes}.flag("istournament", istournament);
}

void ScrollAutoAdjust::wake() { pages.released.join(*this, &ScrollAutoAdjust::settle); }

void ScrollAutoAdjust::start() {
  showPage();
  if (!istournament) showTitle();
}

void ScrollAutoAdjust::turn(int pagesOn) {
  pages.setPage(onScreen() + pagesOn);
  settle();
}

void ScrollAutoAdjust::settle() {
  showPage();
  showTitle();
  onDragEndCallback.raise();
}

void ScrollAutoAdjust::ResetScroll() {
  pages.setPage(0, engine::ui::Tell::nobody, true);
  showPage();
}

void ScrollAutoAdjust::showPage() {
  constexpr float kSmallDot = 0.7f;
  const bool isFirst = onScreen() == 0, isLast = onScreen() == pages.pageCount() - 1;
  for (std::size_t i = 0; i < dots.size(); ++i) {
    const bool isCurrent = static_cast<int>(i) == onScreen();
    dots[i]->opacity = isCurrent ? 1 : 0.5f;
    dots[i]->setLocalScale(engine::vec3(isCurrent ? 1 : kSmallDot));
  }
  if (leftButton) leftButton->setShown(!isFirst);
  if (rightButton) rightButton->setShown(!isLast);
  if (isLast && pvpWalkThroughButton) pvpWalkThroughButton->show();
}

void ScrollAutoAdjust::showTitle() {
  if (screenTitle) screenTitle->text = onScreen() == 0 ? "SERIES SCHEDULE" : "LEAGUE TABLE";
}
