#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"
#include "engine/ui/sprite.hpp"

/// The game services: who plays, and what he has saved with them. On a desktop the local player signs in, and his saved
/// games are files.
namespace engine::player {

enum class SignIn { success, internalError, canceled };

/// Begins a sign-in; `outcome` has its end after some frames. Throws where it cannot begin.
void signIn();
std::optional<SignIn> outcome();
/// A fresh one-time code for the game's server.
std::string requestAuthCode();

bool isSignedIn();
std::string id();
std::string name();
ui::Sprite picture();

/// None where nothing was saved under that name.
std::optional<std::string> savedGame(std::string_view name);
bool saveGame(std::string_view name, std::string_view data);

// Leaderboards. Nothing is ever sent to them here: whoever wants to see one saves it as "leaderboard_" + its id.
struct Profile {
  std::string id, name;
  FIELDS(id, name)
};
struct Score {
  std::string userId;
  /// From 1; 0 for who is not on the board.
  int rank = 0;
  std::int64_t value = 0;
  FIELDS(userId, rank, value)
};
struct Scores {
  Score own;
  std::vector<Score> top;
  std::vector<Profile> profiles;
  FIELDS(own, top, profiles)
};
Scores topScores(std::string_view leaderboard);

/// What the next sign-ins come to, for tests; none: they cannot begin.
void setNextOutcome(std::optional<SignIn> outcome, std::string_view authCode = "local");

}  // namespace engine::player
