#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core/requests/web_request.hpp"
#include "engine/http.hpp"
#include "engine/routine.hpp"

/// Sends requests to the game's servers. The level mode and the card mode answer in the same form and use `ask`:
///
///     run(game_request::ask<LeagueInfo>({.address = GameAPIs::getPvpAllLeagues, .body = ..., .member = "leagueInfo"},
///                                       callback),
///         engine::WhenHidden::goesOn);
///
/// A service whose answers have another form keeps an `Asking` in its routine and waits for `send`.
namespace game_request {

/// One request under way. It is a local object of the routine that waits for the answer. `ended` undoes what was set up
/// for the request (such as a cover over the screen). It runs exactly once, whether the answer came or the routine was
/// stopped.
class Asking {
 public:
  /// `userId` is the player who asks; empty where everybody gets the same answer.
  explicit Asking(std::string userId, std::function<void()> ended = {});
  ~Asking();
  Asking(const Asking&) = delete;
  Asking& operator=(const Asking&) = delete;

  void end();
  /// True once another player is signed in: then the answer must be dropped.
  bool isForgotten() const;

 private:
  std::string userId_;
  std::function<void()> ended_;
};

/// Posts a JSON text with the configured time-out. Without a token the request has no authorization header.
engine::http::Answer send(std::string_view address, std::string body, const std::optional<std::string>& accessToken);

struct Call {
  std::string address, body, accessToken;
  /// The player who asks, as in `Asking`.
  std::string userId{};
  /// The member of the answer's data that holds the record; empty where the data itself is the record.
  std::string_view member{};
  /// Names for the analytics: of the request, and of the failure where no server has answered. Without a `source`
  /// nothing is reported.
  std::string_view source{}, unanswered{};
  std::function<void()> ended{};
};

/// Called with the record and the server's status, or without a record and with the reason.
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
