#pragma once

#include "engine/component.hpp"

class Innings;
namespace engine {
class Animator;
}

/// The umpire at the bowler's end. He rules on every delivery, and on the end of innings and match.
class Umpire : public engine::Component {
 public:
  static engine::Ref<Umpire> ump;

  engine::Ref<engine::Animator> animator;
  /// A catch was dropped on this delivery.
  bool catchDroped = false;
  /// Deliveries that must pass after a bowler's reaction to a boundary before the next one.
  int fourFrequencyR = 0;
  int sixFrequencyR = 0;
  bool startedCouritine = false;
  bool changeState = false;
  bool onlyCallOnce = false;
  /// Ends the innings now, and where the rules say so the match, whatever the score.
  bool forceInningOrMatchEnd = false;

  // Each frame of the innings' umpire state: rules on the delivery once, then hands the innings back.
  void UmpireUpdate();
  void StopUmpireCoroutine();

  // On the field.
  void UmpireWaitBowler(float bowlingSide);
  void goToPosition();
  void makeUmpireIdleOrReady();

  // The end of innings and match.
  bool checkIfMatchSummary(const Innings& endInnings) const;
  bool checkInningComplete(const Innings& endInnings) const;
  /// Either of them, for the current innings.
  bool checkIfInningOrMatchSummary() const;
  void UmpireMatchSummaryOrInningSummaryChecksAndShow();
  void resetUmpireBools();

  // The save of the unfinished match.
  void Serialise();
  void Deserialise();
};
