#pragma once

#include <array>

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
  /// Of the user's and of the computer's side, in this innings.
  std::array<int, 2> reviewsLeft{};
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
  /// Back from the last signal, and his cameras off.
  void ressetUmpireAnimGOPos();
  void ResetUmpireWaitingTrigger();

  // The end of innings and match.
  bool checkIfMatchSummary(const Innings& endInnings) const;
  bool checkInningComplete(const Innings& endInnings) const;
  /// Of a Test.
  bool isLastDayOver(const Innings& innings) const;
  /// Either of them, for the current innings.
  bool checkIfInningOrMatchSummary() const;
  void UmpireMatchSummaryOrInningSummaryChecksAndShow();
  /// An innings starts. One that is resumed keeps the wickets that the user has earned.
  void resetUmpireBools(bool resume);
  /// Both sides may ask for a review as often as this in the innings.
  void startReviews(int reviewsForEachSide);

  // The save of the unfinished match.
  void Serialise();
  void Deserialise();

 private:
  void wake() override { ump = this; }
  void rule();
};
