#include "devtools/reduce_heirarchy.hpp"

#include "engine/graphics/renderer.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "engine/ui/read.hpp"

ENGINE_COMPONENT(ReduceHeirarchy)

namespace {

void addActive(const engine::Object& below, std::vector<engine::Object*>& found) {
  for (engine::Object* child : below.children()) {
    if (!child->isActive()) continue;
    found.push_back(child);
    addActive(*child, found);
  }
}

std::vector<engine::Object*> activeBelow(const engine::Object& object) {
  std::vector<engine::Object*> found;
  addActive(object, found);
  return found;
}

}  // namespace

void ReduceHeirarchy::configure(const engine::Attributes& attributes) {
  const engine::ui::Reader read{attributes};
  read.flag("clearHierarchyB", clearHierarchyB);
  read.flag("reParentToRootB", reParentToRootB);
  read.flag("renameToMaterialB", renameToMaterialB);
  deleteParent = object.scene().root().find(attributes("deleteParent"));
}

void ReduceHeirarchy::start() {
  if (clearHierarchyB && deleteParent) run(clear());
  if (reParentToRootB) run(reparent());
}

/// Finds all empty branches, except those that have been moved to `deleteParent`, which may itself be below this
/// object.
void ReduceHeirarchy::findEmpty(engine::Object& below) {
  for (engine::Object* child : below.children()) {
    if (child == deleteParent.get()) continue;
    if (child->childCount() > 0)
      findEmpty(*child);
    else if (!child->get<engine::MeshRenderer>())
      toBeDeleted.push_back(child);
  }
}

/// Moves the empty branches away. This takes several frames, because a branch is empty only after its own branches have
/// gone.
engine::Routine ReduceHeirarchy::clear() {
  while (deleteParent) {
    toBeDeleted.clear();
    findEmpty(object);
    if (toBeDeleted.empty()) co_return;
    for (engine::Object* empty : toBeDeleted) empty->setParent(deleteParent.get());
    co_await engine::nextFrame();
  }
}

engine::Routine ReduceHeirarchy::reparent() {
  for (engine::Object* each : activeBelow(object)) each->setParent(&object);
  co_await engine::nextFrame();
  if (renameToMaterialB) run(rename());
}

engine::Routine ReduceHeirarchy::rename() {
  for (engine::Object* each : activeBelow(object)) {
    const auto* const shown = each->get<engine::MeshRenderer>();
    if (!shown || !shown->material()) continue;
    each->name = shown->material()->name;
    for (const char* common : {"stadium", "Stadium", "1_"}) each->name = engine::text::replaced(each->name, common, "");
  }
  co_await engine::nextFrame();
}
