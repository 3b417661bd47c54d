#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "contests/server/contest_world.hpp"
#include "economy/server/player_request.hpp"
#include "engine/json.hpp"

/// A player's data on the built-in contest server. It is saved under "contests" in the player's account, together with
/// everything else there. Amounts are whole rupees of play money; balances are computed from these records.
struct ContestAccount {
  /// The player's best innings in a contest, and its rank and prize once the result is declared.
  struct Post {
    int contestID = 0;
    int score = 0, runs = 0;
    /// Ticks, UTC.
    std::int64_t at = 0;
    bool isDeclared = false;
    int rank = 0, winnings = 0;
    FIELDS(contestID, score, runs, at, isDeclared, rank, winnings)
  };
  struct Payout {
    enum class State { pending, paid, failed };
    std::string id, type;
    /// The UPI id, or the last four characters of the account number.
    std::string payee, name, branch;
    int amount = 0, fee = 0;
    std::int64_t at = 0;
    State state = State::pending;
    /// True once the payout's status has been asked for.
    bool isAsked = false;
    FIELDS(id, type, payee, name, branch, amount, fee, at, state, isAsked)
  };

  /// The player's name on the leaderboards.
  std::string name;
  /// The access token of the last login to the contests.
  std::string token;
  std::vector<Post> posts;
  /// Boards whose prize the player has seen.
  std::vector<std::string> acknowledged;
  std::string pinSalt, pinDigest, recoveryEmail;
  std::vector<Payout> payouts;
  /// See `contest_world::Viewer`. The first login sets them; -1 before that.
  std::int64_t moreRivalsFrom = -1, newInningsFrom = -1;
  FIELDS(name, token, posts, acknowledged, pinSalt, pinDigest, recoveryEmail, payouts, moreRivalsFrom, newInningsFrom)

  /// The player as the boards need to know him.
  contest_world::Viewer viewer() const;
  int allWinnings() const;
  int balance() const;
  bool hasPin() const { return !pinDigest.empty(); }
  void setPin(std::string_view pin);
  bool isPin(std::string_view pin) const;
  /// Declares the results of all contests that have ended by now, and adds their prizes.
  void declare(std::int64_t now);

 private:
  void addUpOldPosts();
};

/// A request from a player who is logged in to the contests. Changes to `account` are saved by `keep`.
class ContestRequest : public PlayerRequest {
 public:
  explicit ContestRequest(const engine::local_server::Request& request);

  const std::string& name() const { return account.name; }
  const std::string& googleId() const { return player_->googleId; }
  const std::string& userId() const { return player_->userId; }
  /// Saves the account. False where that failed: the request must then be refused.
  bool keep();

  ContestAccount account;
};

/// Wraps a payload in the form that every answer has.
engine::http::Reply contestAnswer(bool success, int code, std::string_view message, engine::json::Value payload = {});
inline engine::http::Reply notWritten() { return contestAnswer(false, 500, "The account could not be written"); }
template <class Payload>
engine::http::Reply contestAnswer(int code, const Payload& payload) {
  return contestAnswer(true, code, "", engine::json::valueOf(payload));
}
/// Adds the address `v1/api/` + path. Requests without a login are refused with code 401.
void addContestRoute(std::string_view path, engine::http::Reply (*answer)(ContestRequest&));
