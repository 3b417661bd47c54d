#pragma once

#include "cards/card_records.hpp"
#include "engine/single.hpp"

/// Sends a match result that the server has not got yet, and holds the reward from its answer.
class PvpLeagueResult : public engine::Single<PvpLeagueResult> {
 public:
  PvpmatchResultD matchResult;

  void UpdateLeague();
};
