#pragma once

#include <string_view>

#include "economy/server/account_store.hpp"
#include "engine/json.hpp"
#include "engine/local_server.hpp"

/// The body of a request; empty if it cannot be read.
inline engine::json::Value bodyOf(const engine::local_server::Request& request) {
  return engine::json::parse(request.body).value_or(engine::json::Value());
}

/// A request to one of the services inside the game, from a player who is logged in. The service sets `player_` once it
/// has checked that.
class PlayerRequest {
 public:
  /// False if the sender is not logged in. Then nothing else here may be used.
  bool isKnown() const { return player_; }
  const engine::json::Value& operator[](std::string_view name) const { return what_[name]; }

 protected:
  explicit PlayerRequest(const engine::json::Value& body) : what_(body["requestData"]) {}

  engine::json::Value what_;
  AccountStore store_;
  Account* player_ = nullptr;
};
