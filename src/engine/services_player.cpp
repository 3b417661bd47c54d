#include "engine/services_player.hpp"

#include <cstdlib>
#include <stdexcept>

#include "engine/crypto.hpp"
#include "engine/files.hpp"
#include "engine/per_game.hpp"
#include "engine/preferences.hpp"
#include "engine/time.hpp"

namespace engine::player {

namespace {

/// A sign-in takes some frames, so that whoever listens has started by then.
constexpr int kFrames = 5;

struct State {
  std::int64_t due = 0;
  bool signingIn = false;
  bool signedIn = false;
};
PerGame<State> state;

std::optional<SignIn> nextOutcome = SignIn::success;
std::string authCode = "local";

std::filesystem::path fileOf(std::string_view name) { return files::dataFolder() / ("saved_" + files::safeName(name)); }

}  // namespace

void signIn() {
  if (!nextOutcome) throw std::runtime_error("there are no game services");
  state.signingIn = true;
  state.due = time::frame() + kFrames;
}

std::optional<SignIn> outcome() {
  if (!state.signingIn || time::frame() < state.due) return std::nullopt;
  state.signingIn = false;
  state.signedIn = nextOutcome == SignIn::success;
  return nextOutcome;
}

std::string requestAuthCode() { return authCode.empty() ? "" : authCode + "-" + crypto::guid(); }

bool isSignedIn() { return state.signedIn; }

std::string id() {
  std::string id = preferences::getText("localPlayerId");
  if (id.empty()) {
    id = "player-" + crypto::guid();
    preferences::set("localPlayerId", id);
  }
  return id;
}

std::string name() {
  const char* user = std::getenv("USER");
  return user && *user ? user : "Player";
}

ui::Sprite picture() { return "icon/person"; }

std::optional<std::string> savedGame(std::string_view name) { return files::read(fileOf(name)); }
bool saveGame(std::string_view name, std::string_view data) { return files::write(fileOf(name), data); }

Scores topScores(std::string_view leaderboard) {
  const auto saved = savedGame("leaderboard_" + std::string(leaderboard));
  return saved ? json::read<Scores>(*saved).value_or(Scores()) : Scores();
}

void setNextOutcome(std::optional<SignIn> outcome, std::string_view code) {
  nextOutcome = outcome;
  authCode = code;
}

}  // namespace engine::player
