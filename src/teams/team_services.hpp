#pragma once

#include "engine/single.hpp"

/// Brings up the part of `GameServices` that keeps players, sides and looks. The first scene waits for
/// `ServerDataConfigTeams::serverDataLoadingComplete`.
class TeamServices : public engine::Single<TeamServices> {
 private:
  void wake() override;
};
