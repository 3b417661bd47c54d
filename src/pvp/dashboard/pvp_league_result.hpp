#pragma once

#include "engine/component.hpp"
#include "pvp/card_records.hpp"

/// Sends a result that still waits, and keeps what it has brought.
class PvpLeagueResult : public engine::Component {
 public:
  static engine::Ref<PvpLeagueResult> instance;

  PvpmatchResultD matchResult;

  void UpdateLeague();

 private:
  void start() override { instance = this; }
};
