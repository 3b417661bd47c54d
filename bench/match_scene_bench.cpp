#include <benchmark/benchmark.h>

#include "../tests/new_match.hpp"
#include "core/player/user_preferences.hpp"
#include "engine/animation/animator.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/graphics/quality.hpp"
#include "engine/scene.hpp"
#include "engine/ui/ui.hpp"
#include "fielding/player.hpp"
#include "match/in_play.hpp"
#include "match/innings/innings.hpp"
#include "pictures.hpp"
#include "presentation/cameras/cam_manager.hpp"
#include "teams/team.hpp"

namespace {

void openMatch(const MatchTime& time = MatchTime::AFTERNOON) {
  Match& match = newMatch(GameMode::tournament, Mode::FULLGAME, 50);
  match.stadiumMatchCondition = time;
  match.TimeOfMatch = MatchTime::getMatchtimeIndex(time);
  match.isWatched = true;
  engine::openScene("GameScene");
  engine::runFrames(2);
}

void untilFirstBall() {
  engine::runUntil([] { return Innings::instance && Innings::instance->inningStates() == InningStates::bowlerRuning; });
}

/// From the choice of a match to its first frame; a second is the limit.
void openingAMatch(benchmark::State& state) {
  for (auto _ : state) openMatch();
  engine::openEmptyScene();
}
BENCHMARK(openingAMatch)->Unit(benchmark::kMillisecond);

/// A match without a window, from one ball to the next: 80 microseconds are 200 times real time.
void frameOfAMatch(benchmark::State& state) {
  openMatch();
  untilFirstBall();
  for (auto _ : state) engine::runFrame();
  engine::openEmptyScene();
}
BENCHMARK(frameOfAMatch)->Unit(benchmark::kMicrosecond);

enum View { play, wholeGround, closeUp };

/// The non-striker's face, as cutscenes show it.
void lookAtFace() {
  auto& eye = *new engine::Object("eye", &engine::currentScene().root());
  const engine::Pose head = runner().object.getBelow<engine::Animator>()->jointInWorld(engine::Joint::head);
  const engine::vec3 face = head.apply({0, 0.05f, 0});
  eye.setPosition(face + engine::unit(engine::flat(head.rotation * engine::vec3(0.4f, 0, 1))) * 6.0f);
  eye.lookAt(face);
  auto& camera = eye.add<engine::Camera>();
  camera.fieldOfView = 9;
  camera.order = 99;
}

/// By quality and view: 0 is for machines without a graphics card, which should make 15 pictures a second.
void pictureOfAMatch(benchmark::State& state) {
  engine::Window window;
  openMatch();
  untilFirstBall();  // seen, the opening would take minutes
  if (!openUnseen(window, state)) return;
  engine::setQualityLevel(static_cast<int>(state.range(0)));  // the player's own came with the services
  CamManager::cm->switchToCamera(CamManager::cm->gamePlayCam);
  if (state.range(1) == wholeGround) BeginningCamera::instance->Show();
  if (state.range(1) == closeUp) lookAtFace();
  engine::runFrame();
  for (engine::ui::Screen* screen : engine::ui::shownScreens()) screen->hide();
  measurePictures(window, state);
}
BENCHMARK(pictureOfAMatch)
    ->ArgsProduct({{0, 4}, {play, wholeGround, closeUp}})
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

}  // namespace
