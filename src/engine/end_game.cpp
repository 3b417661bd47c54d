#include "engine/end_game.hpp"

#include "engine/audio/audio.hpp"
#include "engine/global.hpp"
#include "engine/input.hpp"
#include "engine/random.hpp"
#include "engine/routine_scheduler.hpp"
#include "engine/world.hpp"

namespace engine {

void endGame() {
  World& world = World::get();
  world.changeScene("empty", nullptr);
  world.endAll(world.kept->root());
  world.deadScenes.push_back(std::exchange(world.kept, std::make_unique<Scene>("kept")));
  routines::endAll();
  world.bury();
  world.doomed.clear();
  world.nextScene = nullptr;
  world.paused = world.quitting = false;
  world.hasFocus = true;
  world.frame = 0;
  audio::pauseApp(false);
  audio::wake();  // it may have ended in a pause
  audio::closeRecorder();
  input::reset();
  endGlobals();
  matchRandom().reseed(1);
  looseRandom().reseed(2);
  beginScenes(0);
}

}  // namespace engine
