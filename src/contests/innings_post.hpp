#pragma once

#include <memory>
#include <string>
#include <vector>

#include "contests/contest_records.hpp"
#include "engine/global.hpp"
#include "engine/routine.hpp"

/// The innings on their way to the boards of their contests. Each lies on the device from its last ball until the
/// server has answered, so that it counts however the game is closed.
class InningsPost {
 public:
  static inline engine::Global<InningsPost> instance;

  /// The match's last ball is scored, and goes to the server at once; who tells it again changes nothing.
  void inningsOver();
  /// That of the match at hand is on its way.
  bool isOver() const;
  /// Sends what is waiting, unless that is under way; where nobody answers, again and again. A login does so, too.
  engine::RoutineHandle send();

  /// To the innings that was played last: its board, or whether the server will not have it. Neither where there was no
  /// answer.
  std::shared_ptr<CashLeagueScorePost> board;
  bool isRefused = false;

 private:
  engine::Routine sendAll();

  std::string match_;
  engine::RoutineHandle sending_, again_;
};
