#pragma once

#include "engine/component.hpp"

/// Flattens the tree of objects of a stadium: moves empty branches away and puts the rest side by side, directly below
/// this object.
class ReduceHeirarchy : public engine::Component {
 public:
  bool clearHierarchyB = false, reParentToRootB = false, renameToMaterialB = false;
  /// The object to which empty branches are moved.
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
