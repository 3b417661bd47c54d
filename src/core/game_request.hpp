#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core/web_request.hpp"
#include "engine/http.hpp"
#include "engine/routine.hpp"

/// The one way to ask the game's servers. Level and card mode share envelope and errors and use `ask`:
///
///     run(game_request::ask<LeagueInfo>({.address = GameAPIs::getPvpAllLeagues, .body = ..., .member = "leagueInfo"},
///                                       callback),
///         engine::WhenHidden::goesOn);
///
/// A service with a wrapper of its own keeps an `Asking` in its routine and waits for `send`.
namespace game_request {

/// Lies in the routine that waits for an answer. `ended` takes back what was begun for the request (a flag that it
/// runs, a cover over the screen) once, however the routine ends: answered, or with its owner.
class Asking {
 public:
  /// `userId` is whose request it is; empty where the answer is the same for everybody.
  explicit Asking(std::string userId, std::function<void()> ended = {});
  ~Asking();
  Asking(const Asking&) = delete;
  Asking& operator=(const Asking&) = delete;

  void end();
  /// Another player has taken his place: the answer reaches nobody.
  bool isForgotten() const;

 private:
  std::string userId_;
  std::function<void()> ended_;
};

/// Posts JSON, with the configured time-out. Without a token the header is left out.
engine::http::Answer send(std::string_view address, std::string body, const std::optional<std::string>& accessToken);

struct Call {
  std::string address, body, accessToken;
  /// Whose it is, as `Asking` has it.
  std::string userId{};
  /// Of an answer's data; empty for all of it.
  std::string_view member{};
  /// What the analytics call it, and a request that found no server. Without a source they hear nothing.
  std::string_view source{}, unanswered{};
  std::function<void()> ended{};
};

/// Gets the record and the server's status, or no record and the reason.
template <class Record>
using Callback = std::function<void(const std::optional<Record>&, const Status&)>;

struct Answer {
  engine::json::Value data;
  Status status;
};
Answer answerOf(const engine::http::Reply& reply, const Call& call);
Answer unreadable(const Call& call);

template <class Record>
engine::Routine ask(Call call, Callback<Record> callback) {
  Asking asking(call.userId, call.ended);
  const engine::http::Reply reply = co_await send(call.address, std::move(call.body), call.accessToken);
  asking.end();
  if (asking.isForgotten()) co_return;
  Answer answer = answerOf(reply, call);
  Record record{};
  if (answer.status.value && !engine::json::readValue(answer.data, record)) answer = unreadable(call);
  callback(answer.status.value ? std::optional(std::move(record)) : std::nullopt, answer.status);
}

}  // namespace game_request
