#pragma once

#include "engine/component.hpp"

/// Brings up all that keeps players, sides and looks for the whole run. Stands in the first scene, which waits for
/// `ServerDataConfigTeams::serverDataLoadingComplete`, and outlives it.
class TeamServices : public engine::Component {
 public:
  static engine::Ref<TeamServices> instance;

  /// The same with everything loaded on return: for scenes that are opened alone, tests and tools.
  static void ensure();

 private:
  void wake() override;
};
