#include "match/umpire.hpp"

#include "ballplay/ball_information_holder.hpp"
#include "ballplay/bounce_at.hpp"
#include "fielding/player.hpp"
#include "match/ball_char.hpp"
#include "match/innings.hpp"
#include "match/leg_umpire.hpp"
#include "match/match.hpp"
#include "match/team.hpp"
#include "match/wicket_collider.hpp"
#include "presentation/record_manager.hpp"

ENGINE_COMPONENT(Umpire)
ENGINE_COMPONENT(LegUmpire)
ENGINE_COMPONENT(WicketCollider)

engine::Ref<Umpire> Umpire::ump;
engine::Ref<LegUmpire> LegUmpire::legUmp;
engine::Ref<WicketCollider> WicketCollider::wcl;

void Umpire::UmpireUpdate() {
  if (!startedCouritine) {
    startedCouritine = true;
    RecordManager::Instance->stopRecording();
    rule();
    changeState = true;
    return;
  }
  if (!changeState) return;
  onlyCallOnce = false;
  StopUmpireCoroutine();
  BounceAt::bt->hidePointer();
  Match::mmd->currentInnings->changeState_Umpire_BeginState();
  changeState = startedCouritine = false;
}

/// Scores the delivery as it stands: no signals, no reviews, no replays yet.
void Umpire::rule() {
  Match& match = *Match::mmd;
  Innings& innings = *match.currentInnings;
  const auto bc = BallInformationHolder::ballInfo->ballchar;
  Player* striker = innings.battingTeam->currentBatsman;
  if (bc->isWicket && bc->outType == Kova::Core::Common::OUT_TYPE::LBW) striker->setOut(bc);
  if (bc->isWicket) innings.battingTeam->previousBatsman = striker;

  innings.score(bc, false);

  if (!checkIfInningOrMatchSummary() &&
      innings.wicketsFallen >= match.powers.availableWickets + match.powers.timesAwardedEarnWicket)
    forceInningOrMatchEnd = true;
  if (!checkIfInningOrMatchSummary() && match.gameMode != GameMode::zcl && match.gameMode != GameMode::kovaJourney &&
      !match.isMP())
    Serialise();
  UmpireMatchSummaryOrInningSummaryChecksAndShow();

  ++innings.ballCount;
  ++innings.ballCountForFour;
  ++innings.ballCountForSix;
}

// They stand still.
void Umpire::StopUmpireCoroutine() {}
void Umpire::UmpireWaitBowler(float /*bowlingSide*/) {}
void Umpire::goToPosition() {}
void Umpire::makeUmpireIdleOrReady() {}
void Umpire::ressetUmpireAnimGOPos() {}
void Umpire::ResetUmpireWaitingTrigger() {}
void Umpire::startReviews(int reviewsForEachSide) { reviewsLeft.fill(reviewsForEachSide); }
void LegUmpire::UpdateLegUmpirePosition() {}
void WicketCollider::resetWickets() { runningCollisionCode = false; }
