#include "match/peer.hpp"

#include "core/scenes.hpp"
#include "engine/per_game.hpp"
#include "engine/random.hpp"
#include "shell/loading/screen_manager.hpp"

namespace {

engine::PerGame<Peer*> present;

}  // namespace

Peer& peer() {
  static Peer nobody;
  return present ? *present : nobody;
}

void Peer::meet(Peer* other) { present = other; }

std::uint64_t Peer::matchSeed() { return engine::matchRandom().bits(); }

void Peer::leave(int /*result*/, std::string_view /*reason*/) {
  ScreenManager::sm->LoadGameScene(scenes::menu, scenes::match, true);
}
