#pragma once

#include "engine/single.hpp"

/// Creates the services that hold players, sides and looks when the game starts. The first scene waits for
/// `ServerDataConfigTeams::serverDataLoadingComplete`.
class TeamServices : public engine::Single<TeamServices> {
  void wake() override;
};
