#include "presentation/cutscenes/wicket_celebration_cut_scene.hpp"

#include <algorithm>
#include <cmath>

#include "engine/animation/animator.hpp"
#include "engine/random.hpp"
#include "engine/time.hpp"
#include "fielding/an_hash.hpp"
#include "fielding/apply_motion.hpp"
#include "fielding/player.hpp"
#include "hud/pause_menu.hpp"
#include "match/ball_char.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "match/player_data.hpp"
#include "match/std_positions.hpp"
#include "match/team.hpp"
#include "shell/transition_effect_manager.hpp"

using engine::vec3;

ENGINE_COMPONENT(WicketCelebrationCutScene)

engine::Ref<WicketCelebrationCutScene> WicketCelebrationCutScene::instance;

namespace {

constexpr float kSeconds = 5, kSecondsBowled = 3.4f;

/// Where the three begin: the bowler stands, the others come to him.
constexpr vec3 kMeet{7, 0, -3};
struct Mark {
  vec3 place;
  float turn;  // degrees
  const char* trigger;
};
constexpr std::array<Mark, 3> kMarks{{
    {kMeet, 180, "CelebrationPlayer1"},
    {{11.7f, 0, -3.9f}, -79, "CelebrationPlayer2"},
    {{2.3f, 0, -3.9f}, 79, "CelebrationPlayer3"},
}};

Innings& innings() { return *Match::mmd->currentInnings; }

/// The clip alone moves him.
void celebrate(Player& player, vec3 place, engine::quat turn, const char* trigger) {
  if (auto* pinned = player.animator->object.get<ApplyMotion>()) pinned->setEnabled(false);
  player.object.show();
  player.DisableLookAnimator();
  player.resetModelTransformOnly();
  player.object.place(place, turn);
  player.animator->setEnabled(true);
  player.animator->rootMotion = true;
  player.animator->setTrigger(trigger);
}

}  // namespace

void WicketCelebrationCutScene::wake() {
  instance = this;
  name = nameOf(CutSceneCode::WTCN);
}

void WicketCelebrationCutScene::StartCutScene() {
  PauseMenu::DisablePauseBtn();
  openView(Score::stays);
  CheckCaseForOut();
  CreatePlayer();
  side = engine::looseRandom().range(0, 2) == 0 ? -1 : 1;
  updateCam();
}

void WicketCelebrationCutScene::CheckCaseForOut() {
  const auto& last = innings().overManager->lastBall;
  isBatsmanBowled = last && last->isWicket && last->outType == Kova::Core::Common::OUT_TYPE::BOLD;
}

void WicketCelebrationCutScene::CreatePlayer() {
  const Team& bowling = *innings().bowlingTeam;
  players = {bowling.currentBowler};
  isBatsmanBowled ? showBowler() : showThree();
}

void WicketCelebrationCutScene::showBowler() {
  const engine::Object& mark = StdPositions::s->bowlerWicketcelebration;
  for (const auto& player : innings().bowlingTeam->rosterPlayers)
    if (!player->data->isBowler()) player->animator->setTrigger(AnHash::Fld_Clap);
  for (Player* batsman : innings().battingTeam->batsmen()) batsman->movePlayerOutOfStadium();
  celebrate(*players[0], mark.position(), mark.rotation(), "CelebrationPlayer4");
}

void WicketCelebrationCutScene::showThree() {
  const Team &batting = *innings().battingTeam, &bowling = *innings().bowlingTeam;
  for (const Team* side : {&batting, &bowling})
    for (const auto& player : side->rosterPlayers) player->movePlayerOutOfStadium();
  if (bowling.captain != players[0]) players[1] = bowling.captain;
  for (engine::Ref<Player>& free : players) {
    if (free) continue;
    const auto other = std::ranges::find_if(bowling.rosterPlayers, [&](const auto& player) {
      return !std::ranges::count(players, player.get(), &engine::Ref<Player>::get) && !player->data->isWicketKeeper();
    });
    if (other != bowling.rosterPlayers.end()) free = *other;
  }
  for (std::size_t i = 0; i < players.size(); ++i)
    if (players[i]) celebrate(*players[i], kMarks[i].place, engine::euler({0, kMarks[i].turn, 0}), kMarks[i].trigger);
}

void WicketCelebrationCutScene::UpdateCutScene() {
  constexpr float kGuard = 0.2f;
  screenTimeCounter += engine::time::delta();
  updateCam();
  if (isBatsmanBowled) {
    cutSceneEnded = screenTimeCounter >= kSecondsBowled;
    return;
  }
  if (isPressed() && screenTimeCounter > kGuard) screenTimeCounter = kSeconds + 1;
  if (screenTimeCounter > kSeconds - 0.1f) TransitionEffectManager::TEM->PlayTransitionEffect(0);
  cutSceneEnded = screenTimeCounter >= kSeconds;
}

/// Low before the bowler, or half way round the three and closer once they are together.
void WicketCelebrationCutScene::updateCam() {
  constexpr float kDegrees = 11;  // a second
  const vec3 body = players[0]->animator->object.position();
  if (isBatsmanBowled) return film({0.9f, 0.7f, -9.5f}, body + vec3(0, 1.15f, 0), 21);
  const float angle = glm::radians(180 + side * (kDegrees * screenTimeCounter - 30));
  const float closer = glm::smoothstep(1.4f, 3.2f, screenTimeCounter);
  film(kMeet + vec3(7 * std::sin(angle), 1.3f, 7 * std::cos(angle)), kMeet + vec3(0, 1.15f + 0.1f * closer, 0),
       27 - 11 * closer);
}

void WicketCelebrationCutScene::EndCutScene() {
  PauseMenu::EnablePauseBtn();
  closeView();
  countAnew();
}

void WicketCelebrationCutScene::ExecuteFunctionalPart() {
  markShownAndEnded();
  if (isEnabled) countAnew();
}

void WicketCelebrationCutScene::countAnew() {
  innings().ballCount = 0;
  innings().wicketCelebrationCount = engine::matchRandom().range(6, 11);
}
