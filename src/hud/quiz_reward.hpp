#pragma once

#include <functional>
#include <string>

#include "engine/component.hpp"

/// A partner's quiz in place of a rewarded video: opens its page in the browser, and asks the partner whether it was
/// played once the player is back.
class QuizReward : public engine::Component {
 public:
  /// Opens the quiz. `answered` is called once, when the result is known.
  void open(std::function<void(bool isEarned)> answered);

 private:
  void appFocus(bool focus) override;
  void appPaused(bool paused) override { appFocus(!paused); }
  engine::Routine check();
  void end(bool isEarned);

  /// Identifies this player's quiz when the partner is asked about it.
  std::string uniqueKey;
  /// True while the player is at the partner's page.
  bool isAway = false;
  std::function<void(bool isEarned)> answered;
};
