#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "contests/server/contest_world.hpp"
#include "economy/account_store.hpp"
#include "engine/json.hpp"
#include "engine/local_server.hpp"

/// What the contest server keeps of a player: under "contests" in his account, in one write with all else there.
/// Amounts are whole rupees of play money; balances are sums over what stands here.
struct ContestAccount {
  /// His best innings of a contest, and, once it is declared, what it has brought.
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
    /// Its last four characters; nobody needs more.
    std::string payee, name, branch;
    int amount = 0, fee = 0;
    std::int64_t at = 0;
    State state = State::pending;
    /// Its status has been asked for.
    bool isAsked = false;
    FIELDS(id, type, payee, name, branch, amount, fee, at, state, isAsked)
  };

  /// As the boards have him.
  std::string name;
  /// Ends with a login to the contests alone.
  std::string token;
  std::vector<Post> posts;
  /// Boards whose prize he has seen.
  std::vector<std::string> acknowledged;
  std::string pinSalt, pinDigest, recoveryEmail;
  std::vector<Payout> payouts;
  FIELDS(name, token, posts, acknowledged, pinSalt, pinDigest, recoveryEmail, payouts)

  std::vector<contest_world::OwnBest> bests() const;
  int allWinnings() const;
  int balance() const;
  bool hasPin() const { return !pinDigest.empty(); }
  void setPin(std::string_view pin);
  bool isPin(std::string_view pin) const;
  /// Books what the contests have brought that were declared since.
  void declare(std::int64_t now);
};

/// A request of somebody who has logged in to the contests. Its changes are written with `keep`.
class ContestRequest {
 public:
  explicit ContestRequest(const engine::local_server::Request& request);

  /// None of the rest may be used without.
  bool isKnown() const { return player_; }
  const engine::json::Value& operator[](std::string_view name) const { return what_[name]; }
  const std::string& name() const { return account.name; }
  const std::string& googleId() const { return player_->googleId; }
  const std::string& userId() const { return player_->userId; }
  /// False where it could not be written: then nothing has happened.
  bool keep();

  ContestAccount account;

 private:
  engine::json::Value what_;
  AccountStore store_;
  Account* player_ = nullptr;
};

/// The wrapper of every answer.
engine::http::Reply contestAnswer(bool success, int code, std::string_view message, engine::json::Value payload = {});
inline engine::http::Reply notWritten() { return contestAnswer(false, 500, "The account could not be written"); }
template <class Payload>
engine::http::Reply contestAnswer(int code, const Payload& payload) {
  return contestAnswer(true, code, "", *engine::json::parse(engine::json::write(payload)));
}
/// Adds `v1/api/` + path; whoever is not logged in is refused with 401.
void addContestRoute(std::string_view path, engine::http::Reply (*answer)(ContestRequest&));
