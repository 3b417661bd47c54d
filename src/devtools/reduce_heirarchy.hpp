#pragma once

#include "engine/component.hpp"

/// Flattens the tree of a stadium below its object: empty branches are moved away, what is left stands side by side.
class ReduceHeirarchy : public engine::Component {
 public:
  bool clearHierarchyB = false, reParentToRootB = false, renameToMaterialB = false;
  /// Takes the empty branches.
  engine::Ref<engine::Object> deleteParent;

 private:
  void configure(const engine::Attributes& attributes) override;
  void start() override;
  engine::Routine clear();
  engine::Routine reparent();
  engine::Routine rename();

  void findEmpty(engine::Object& below);
  std::vector<engine::Object*> toBeDeleted;
};
