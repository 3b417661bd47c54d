#pragma once

#include "shell/widgets/tables.hpp"

/// The side that bats as a plain list: name, whether he is out, runs and balls.
class BattingSheetDataAssignment : public Table {
 public:
  void assignPlayerInfo();
};

/// The side that bowls: name, completed overs, runs and wickets.
class BowlingStatsAssignment : public Table {
 public:
  void assignPlayerInfo();
};
