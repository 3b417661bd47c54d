#include "presentation/review_track.hpp"

#include <algorithm>

#include "ballplay/ball_deliverer.hpp"
#include "ballplay/ball_information_holder.hpp"
#include "ballplay/bounce_at.hpp"
#include "engine/graphics/lines.hpp"
#include "engine/time.hpp"
#include "fielding/player.hpp"
#include "hud/lbw_drs_ui_handler.hpp"
#include "match/ball_char.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/std_positions.hpp"
#include "match/team.hpp"
#include "match/umpire.hpp"
#include "presentation/record_manager.hpp"

ENGINE_COMPONENT(ReviewTrack)

engine::Ref<ReviewTrack> ReviewTrack::instance;

void ReviewTrack::wake() {
  instance = this;
  object.hide();
}

engine::LineRenderer& ReviewTrack::lineOf(const engine::Object& of) { return of.component<engine::LineRenderer>(); }

void ReviewTrack::begin() {
  if (std::exchange(running, true)) return;
  showPlayers(false);
  const Umpire& umpire = *Umpire::ump;
  const DRS::DRSHandler& review = umpire.review();
  const auto& findings = review.lBWParams;
  LbwDrsUIHandler::instance->ShowDRSPanel(review.isDecisionTurnedOver, review.isOutByUmpire, findings.isPitchedInLine,
                                          findings.isImpactInLine, findings.isBallHittingStumps,
                                          umpire.reviewingSide().fullName);
  BallDeliverer::bd->MakeHawkEyeCalculations(BallInformationHolder::ballInfo->ballchar);
  BounceAt::bt->hidePointer();

  const bool test = Match::mmd->gameMode->mode == Mode::TEST;
  const engine::Color colour = test ? engine::Color(0.85f, 0.07f, 0.09f, 0.95f) : engine::Color(0.15f, 0.5f, 1, 0.95f);
  line.startColor = line.endColor = colour;
  shine.startColor = shine.endColor = glm::mix(colour, engine::Color(1), 0.25f);
  line.points.clear();
  shine.points.clear();
  object.show();
  pitchingMarker.hide();
  impactPosMarker.hide();
  paused = false;
  found = Found::nothing;
  sample = 0;
  tip = BallDeliverer::bd->GetBallPositionAtTime(0);
  engine::time::setScale(0.4f);
}

void ReviewTrack::draw() {
  if (!running) return;
  constexpr int kSamplesPerFrame = 6;
  constexpr float kSampleTime = 0.00095f;
  if (!paused && tip.z < StdPositions::s->battingWicket.position().z) {
    for (int i = 0; i < kSamplesPerFrame; ++i)
      line.points.push_back(BallDeliverer::bd->GetBallPositionAtTime(static_cast<float>(++sample) * kSampleTime));
    shine.points = line.points;
    tip = line.points.back();
    head.setPosition(tip);
  }
  find();
}

void ReviewTrack::find() {
  constexpr float kPause = 0.2f;
  LbwDrsUIHandler& panel = *LbwDrsUIHandler::instance;
  const BallInformationHolder& ball = *BallInformationHolder::ballInfo;
  timer += engine::time::delta();
  if (paused) {
    if (timer < kPause) return;
    paused = false;
    engine::time::setScale(0.7f);
  }
  const auto mark = [this](engine::Object& marker) {
    marker.setPosition(tip);
    marker.show();
    pause();
  };
  const float wickets = StdPositions::s->battingWicket.position().z - 0.5f;
  const float impact = std::min(ball.impactPoint.z - 0.25f, wickets), bounce = ball.ballchar->bouncePosition.z;
  if (found == Found::nothing && tip.z >= std::min(bounce, impact)) {
    found = Found::pitching;
    panel.ShowPitching();
    if (bounce < impact) mark(pitchingMarker);  // a full toss would have pitched behind the pad
  } else if (found == Found::pitching && tip.z >= impact) {
    found = Found::impact;
    panel.ShowImpact();
    mark(impactPosMarker);
  } else if (found == Found::impact && tip.z >= wickets) {
    found = Found::wickets;
    panel.ShowWickets();
  }
}

void ReviewTrack::pause() {
  paused = true;
  timer = 0;
  engine::time::setScale(0.1f);
}

void ReviewTrack::end() {
  LbwDrsUIHandler::instance->HideDRSPanel();
  object.hide();
  found = Found::nothing;
  if (std::exchange(running, false)) showPlayers(true);
}

void ReviewTrack::showPlayers(bool shown) const {
  const Innings& innings = *Match::mmd->currentInnings;
  const auto set = [shown](Player& player) { shown ? player.EnableMesh() : player.DisableMesh(); };
  for (Player* batsman : innings.battingTeam->batsmen()) set(*batsman);
  for (const auto& player : innings.bowlingTeam->rosterPlayers) set(*player);
  RecordManager::Instance->RemoveReplayObject(Umpire::ump->object);
  shown ? Umpire::ump->returnUmpireToStadium() : Umpire::ump->moveUmpireOutOfStadium();
}
