#pragma once

#include "engine/component.hpp"

/// Brings up the part of `GameServices` that keeps players, sides and looks. The first scene waits for
/// `ServerDataConfigTeams::serverDataLoadingComplete`.
class TeamServices : public engine::Component {
 public:
  static engine::Ref<TeamServices> instance;

 private:
  void wake() override;
};
