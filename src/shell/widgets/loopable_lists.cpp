#include "shell/widgets/loopable_lists.hpp"

#include "engine/scene.hpp"
#include "engine/ui/read.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(LoopableListView)
ENGINE_COMPONENT(LoopableVerticalScrollView)

void LoopableListView::configure(const engine::Attributes& attributes) {
  const engine::ui::Reader read{attributes};
  read.text("item", prefab);
  read.number("scrollFrequency", scrollFrequency);
}

void LoopableListView::generateView(int count) {
  std::vector<engine::Object*> items;
  for (int i = 0; i < count; ++i) items.push_back(&engine::build(prefab, object));
  generateView(items);
}

void LoopableListView::generateView(const std::vector<engine::Object*>& items) {
  for (engine::Object* item : items)
    if (item->parent() != &object) item->setParent(&object, false);
  stepByItself();
}

void LoopableListView::enable() {
  if (object.childCount() > 0) stepByItself();
}

void LoopableListView::stepByItself() {
  stepping.stop();
  stepping =
      later(static_cast<float>(scrollFrequency), [this] { ring.previous(); }, static_cast<float>(scrollFrequency));
}

void LoopableListView::Reset() { stepping.stop(); }

void LoopableVerticalScrollView::configure(const engine::Attributes& attributes) {
  const engine::ui::Reader read{attributes};
  read.text("item", panPrefab);
  read.number("count", panCount);
}

void LoopableVerticalScrollView::start() {
  for (int i = 0; i < panCount; ++i) engine::build(panPrefab, object);
  list.choose(panCount / 2, engine::ui::Tell::nobody, true);
}

void LoopableVerticalScrollView::ClearOldElement() { destroyChildren(object); }
