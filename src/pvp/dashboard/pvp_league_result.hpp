#pragma once

#include "engine/single.hpp"
#include "pvp/card_records.hpp"

/// Sends a result that still waits, and keeps what it has brought.
class PvpLeagueResult : public engine::Single<PvpLeagueResult> {
 public:
  PvpmatchResultD matchResult;

  void UpdateLeague();
};
