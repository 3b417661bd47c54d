#pragma once

#include <cstddef>
#include <cstdint>

#include "core/control_type.hpp"
#include "engine/random.hpp"

namespace nets::told {

/// Plays a match like its user: calls at the toss, bats, runs, bowls, chooses who bats and bowls next, asks for
/// reviews, and closes what he has read.
class Hand {
 public:
  /// `error` is how many seconds most of his strokes are early or late by.
  Hand(Kova::Core::Common::ControlType controls, std::uint64_t seed, float error = 0.07f);

  /// Does the next thing that there is to do, or waits for a few frames.
  void act();

 private:
  void bat();
  void bowl();
  void run();
  void press();
  void pause();

  Kova::Core::Common::ControlType controls_;
  engine::Random random_;
  float error_;
  std::size_t card_ = 0;
  const void* struck_ = nullptr;  // the ball for which he has played a stroke
};

}  // namespace nets::told
