#include "presentation/record_manager.hpp"

#include <algorithm>

#include "ballplay/ball_information_holder.hpp"
#include "core/user_preferences.hpp"
#include "economy/ad_system.hpp"
#include "engine/animation/animator.hpp"
#include "engine/input.hpp"
#include "engine/time.hpp"
#include "fielding/field_manager.hpp"
#include "fielding/player.hpp"
#include "match/match.hpp"
#include "match/player_data.hpp"
#include "match/team.hpp"
#include "match/umpire.hpp"
#include "match/wicket_collider.hpp"
#include "presentation/cam_manager.hpp"
#include "shell/game_utility.hpp"
#include "teams/player_go_holder.hpp"
#include "teams/player_renderer.hpp"

// First in the frame: whoever looks sees everybody where the replay has put them.
ENGINE_COMPONENT(RecordManager, order(-100))

engine::Ref<RecordManager> RecordManager::Instance;

namespace {

bool isWanted() { return UserPreferences::p->IsReplayActive() || UserPreferences::p->IsRecordingActive(); }

bool isTapped() {
  return std::ranges::any_of(engine::input::touches(),
                             [](const engine::Touch& touch) { return touch.phase == engine::TouchPhase::ended; });
}

}  // namespace

InningStates::State RecordManager::GetRecordedInningState() const {
  return static_cast<InningStates::State>(recorder.note());
}

void RecordManager::lateUpdate() {
  if (isRecording && !paused && Match::mmd->currentInnings)
    recorder.record(static_cast<int>(Match::mmd->currentInnings->inningStates()));
}

void RecordManager::update() {
  if (!recorder.isShowing()) return;
  // Whoever leaves the match only says that it plays no more.
  if (!isPlaying) return recorder.stop();
  recorder.step();
  // What a review shows ends by itself.
  if (Umpire::ump->isLbwOrDrs) return;
  const float passed = recorder.time();
  constexpr float kTooEarly = 0.1f, kEnd = 0.99f;
  if (passed > kEnd || (passed > kTooEarly && isTapped())) stopPlayBack();
}

// Recording.

void RecordManager::startRecording() {
  isRecording = false;
  if (!isWanted()) return;
  clipTime = lastRecordingTime = 0;
  isPlaying = paused = false;
  isRecording = true;
  recorder.start();

  const Innings& innings = *Match::mmd->currentInnings;
  for (const Player* player : {innings.battingTeam->currentBatsman.get(), innings.battingTeam->runner.get(),
                               innings.bowlingTeam->currentBowler.get(), innings.bowlingTeam->wicketKeeper.get()})
    if (player) recorder.add(player->object);
  recorder.add(BallInformationHolder::ballInfo->GetBallTransform());
  const WicketCollider& stumps = *WicketCollider::wcl;
  recorder.add(stumps.wickets->object);
  recorder.add(stumps.bowlerWickets->object);
}

void RecordManager::stopRecording() {
  if (!std::exchange(isRecording, false)) return;
  lastRecordingTime = recorder.length();
}

void RecordManager::PauseRecording() { paused = isRecording; }
void RecordManager::ResumeRecording() { paused = false; }

void RecordManager::AddReplayObject(engine::Object& object) {
  if (isRecording) recorder.add(object);
}
void RecordManager::AddlegUmpireToReplay() { AddReplayObject(Umpire::ump->object); }

// Playing it again.

void RecordManager::startPlayBack(float skipByTime, bool /*hasVariableTimeScale*/) {
  constexpr float kSpeed = 0.8f;
  if (!isWanted() || recorder.length() <= 0) return;
  // Where everybody is afterwards.
  BallInformationHolder::ballInfo->ResetBall();
  FieldManager::fm->moveToFieldingPositionsInstantly();
  isPlaying = recorder.show(kSpeed);
  if (!isPlaying) return;
  recorder.skip(skipByTime);
  lastRecordingTime -= skipByTime;
  GameSceneNativeAdUIHandler::instance->HideNativeAd();
  CamManager::cm->activateCutSceneCam(&CamManager::cm->replayCam);
}

void RecordManager::stopPlayBack() {
  if (!recorder.isShowing()) return;
  isPlaying = false;
  recorder.stop();
  GameSceneNativeAdUIHandler::instance->FetchAndEnableNativeAd();
  CamManager::cm->deactivateCutSceneCam(&CamManager::cm->replayCam);
  engine::time::setScale(GameUtility::NormalTimeScale());
  if (const Player* const bowler = Match::mmd->currentInnings->bowlingTeam->currentBowler)
    bowler->pRenderer->hideDemoBallInHand();
  BallInformationHolder::ballInfo->ShowBall(Match::mmd->HasSwipeControl());
  PlayerGOholder::pp->resetAnimator();
  PlayerGOholder::pp->HandlePlayerComponent();
}
