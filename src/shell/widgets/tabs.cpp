#include "shell/widgets/tabs.hpp"

#include "core/game_utility.hpp"
#include "engine/at.hpp"
#include "engine/ui/lists.hpp"
#include "shell/widgets/widgets_below.hpp"

using engine::ui::Button;

ENGINE_COMPONENT(TabButton)
ENGINE_COMPONENT(TabGroup)
ENGINE_COMPONENT(Tabs, ACTIONS(Tapped))

namespace {

template <class T>
T* above(const engine::Object& from) {
  for (const engine::Object* at = &from; at; at = at->parent())
    if (T* found = at->get<T>()) return found;
  return nullptr;
}

}  // namespace

void TabButton::configure(const engine::Attributes& attributes) {
  if (const auto view = attributes("view"); !view.empty()) tabView = nearestNamed(object, view);
}

void TabButton::enable() { btn.pressed.join(*this, &TabButton::tap); }

void TabButton::tap() {
  if (auto* group = above<TabGroup>(object)) group->OnTabSelected(*this);
  if (OnClickTab) OnClickTab(Id());
  GameUtility::playButtonSound();
}

void TabGroup::OnTabSelected(TabButton& tab) {
  selectedTab = tab;
  for (TabButton* each : tabButtons()) {
    if (each->tabView) each->tabView->hide();
    each->btn.selected = false;
  }
  if (tab.tabView) tab.tabView->show();
  tab.btn.selected = true;
}

Tabs::Tabs() : images(widgetsBelow<Button>(object)) {}

void Tabs::setText(int index, std::string_view text) { engine::at(images, index)->text = text; }

void Tabs::Tapped(int index) {
  Button& front = *engine::at(images, index);
  for (Button* image : images) image->selected = image == &front;
  // Draws the selected tab in front of the others. Not in a row, where the order also decides the place.
  if (!dynamic_cast<engine::ui::Stack*>(front.parent())) front.setSiblingIndex(front.parent()->childCount() - 1);
}
