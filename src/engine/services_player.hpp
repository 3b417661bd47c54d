#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"
#include "engine/ui/sprite.hpp"

/// The game services: the player's identity and saved games. On a desktop the local player signs in, and saved games
/// are files.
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

/// The data saved under a name; none if there is none.
std::optional<std::string> savedGame(std::string_view name);
bool saveGame(std::string_view name, std::string_view data);

// Leaderboards. Nothing is ever sent to them here: whoever wants to see one saves it as "leaderboard_" + its id.
struct Profile {
  std::string id, name;
  FIELDS(id, name)
};
struct Score {
  std::string userId;
  /// From 1; 0 for a player who is not on the board.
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

/// Sets the result of the next sign-ins, for tests. With none they cannot start.
void setNextOutcome(std::optional<SignIn> outcome, std::string_view authCode = "local");

}  // namespace engine::player
