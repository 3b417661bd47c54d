#pragma once

#include "core/forward.hpp"
#include "engine/event.hpp"
#include "engine/global.hpp"

/// What a match tells everybody who has joined, once its figures are up to date:
///
///     MatchEvents::instance->wicketFell.join(*this, &Achievements::countWicket);
///
/// A listener asks `MatchFacts` for more. Balls of a simulated stretch are told as well, marked `isSimulated`.
struct MatchEvents {
  static inline engine::Global<MatchEvents> instance;

  /// The ball cycle has come to another state: `inningStates()`.
  engine::Event<const Innings&> stateChanged;
  /// The ball has crossed the rope. It is scored once the umpire has signalled it, but the figures already hold it while
  /// this is raised, see `ScoreAsSeen`.
  engine::Event<> boundarySeen;
  engine::Event<const Kova::Core::Common::BallChar&> ballScored;
  engine::Event<const Player&> catchDropped;
  /// Raised after `ballScored` of the same ball.
  engine::Event<const Kova::Core::Common::BallChar&> wicketFell;
  engine::Event<const Over&> overCompleted;
  engine::Event<const Innings&> inningsOver;
  /// The match was left for the menu; true if it was over. Its figures can still be asked for.
  engine::Event<bool> matchLeft;
};
