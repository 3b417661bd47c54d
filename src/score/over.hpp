#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/forward.hpp"
#include "engine/ref.hpp"

/// The kind of power plays that a match has. Their lengths stand in its rules.
enum class PowerPlays : int { None, T20, OneDay };

/// One over: who bowls it, its deliveries in order, and its power-play phase.
struct Over {
  /// PP1 is the first power play, PP2 the middle overs of a one-day match, PP3 the closing and all unrestricted overs.
  enum class PowerPlayType : int { None, PP3, PP2, PP1 };

  /// Lengths of the power play in tournaments of 2, 5, 10, 20 and 50 overs.
  static constexpr std::array<int, 5> tournamentODI{0, 1, 2, 4, 10};
  static constexpr std::array<int, 5> tournamentT20{1, 2, 4, 6, 15};

  engine::Ref<Player> bowledBy;
  PowerPlayType powerPlayType = PowerPlayType::None;
  /// The over's number in the innings, from 1.
  int overNo = 0;
  std::shared_ptr<Over> previousOver;
  /// Wides and no-balls included.
  std::vector<std::shared_ptr<Kova::Core::Common::BallChar>> balls;

  void addBall(std::shared_ptr<Kova::Core::Common::BallChar> ball) { balls.push_back(std::move(ball)); }
  const std::vector<std::shared_ptr<Kova::Core::Common::BallChar>>& getBalls() const { return balls; }
  std::shared_ptr<Kova::Core::Common::BallChar> previousBall() const { return balls.empty() ? nullptr : balls.back(); }
  /// The number of balls that were neither wide nor no-ball.
  int getCountableDeliveries() const;
  bool isCompleted() const { return getCountableDeliveries() > 5; }
  int getScore() const;
  /// Runs that count for no batsman.
  int getExtras() const;
  int getFoursBoundaries() const;
  int getSixesBoundaries() const;

  // In `match/power_play.cpp`, which asks the match in play.
  /// Sets the phase by the match's mode and length.
  void SetPowerPlayType();
  /// Shows the power play of a resumed over. It keeps the phase in which the over began, though rain may have shortened
  /// the match since.
  void resumePowerPlay();

  void OdiPowerPlayStructure(bool powerPlayPresent, int totalovers, int powerPlayOvers, int currentOver);
  void T20PowerPlayStructure(bool powerPlayPresent, int powerPlayOvers, int currentOver);
};
