#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core/web_request.hpp"
#include "engine/component.hpp"
#include "engine/http.hpp"
#include "modes/levels/level_records.hpp"

/// Asks the game's server about the level career. A callback gets the record and the server's status, or no record and
/// the reason.
class LevelBasedModeApisHandler : public engine::Component {
 public:
  template <class Record>
  using Callback = std::function<void(const std::optional<Record>&, const Status&)>;

  static engine::Ref<LevelBasedModeApisHandler> instance;

  /// How often the player may try again before he is sent away.
  static constexpr int kTries = 3;
  int NoOfTries = kTries;
  bool isObjectiveCallRunning = false;
  bool isTrophiesDataCallRunning = false;
  bool isMatchResultCallRunning = false;

  void _getObjective(std::string_view version, Callback<Objectives> callback);
  void _getTrophiesData(std::string_view checkSum, Callback<LevelAndTrophiesData> callback);
  /// Covers the screen; whoever calls uncovers it.
  void _updateMatchResultAPICall(MatchResultRequestForLBQuickMode qmr, std::string_view userID,
                                 std::string_view accessToken, Callback<LBQuickMatchResultResponse> callback);

 private:
  struct Call {
    std::string address, body, accessToken;
    /// What the analytics call it, and a request that found no server.
    const char* source;
    const char* unanswered;
    /// Of an answer's data; empty for all of it.
    const char* member;
    bool& isRunning;
  };
  struct Answer {
    engine::json::Value data;
    Status status;
  };

  void wake() override { instance = this; }
  template <class Record>
  engine::Routine ask(Call call, Callback<Record> callback);
  static Answer answerOf(const engine::http::Reply& reply, const Call& call);
  static Answer unreadable(const Call& call);
};
