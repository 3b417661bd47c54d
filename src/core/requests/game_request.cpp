#include "core/requests/game_request.hpp"

#include <exception>
#include <utility>

#include "core/analytics/analytics_event_system.hpp"
#include "core/config/core_config.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/player/game_profile_manager.hpp"
#include "engine/scene.hpp"

namespace json = engine::json;
using Texts = WebRequestConstants;

namespace game_request {

namespace {

void reportFailure(const Call& call, std::string_view what) {
  if (!call.source.empty()) AnalyticsEventSystem::FailureDetection(call.source, what);
}

}  // namespace

Asking::Asking(std::string userId, std::function<void()> ended)
    : userId_(std::move(userId)), ended_(std::move(ended)) {}

/// Catches every exception: routines also end while the game closes, and a destructor must not throw.
Asking::~Asking() {
  try {
    end();
  } catch (const std::exception& problem) {
    engine::onException("the end of a request", problem.what());
  }
}

void Asking::end() {
  if (const auto ended = std::exchange(ended_, nullptr)) ended();
}

bool Asking::isForgotten() const { return !userId_.empty() && userId_ != GameProfileManager::currentUserId(); }

engine::http::Answer send(std::string_view address, std::string body, const std::optional<std::string>& accessToken) {
  auto request = engine::http::json(address, std::move(body), CoreConfig::get().requestTimeout);
  if (accessToken) request.headers.emplace_back("access_token", *accessToken);
  return engine::http::send(std::move(request));
}

Answer answerOf(const engine::http::Reply& reply, const Call& call) {
  const Status noConnection(false, Texts::network_or_server_error_code, Texts::no_internet_heading,
                            Texts::no_internet_message);
  if (reply.failed()) {
    reportFailure(call, call.unanswered.empty() ? std::string_view(reply.error) : call.unanswered);
    return {{}, noConnection};
  }
  if (reply.body.empty()) {
    reportFailure(call, "403");
    return {{}, {false, Texts::null_Or_Empty_Response_Data, "", "Response data is empty"}};
  }
  const json::Value payload = json::parse(reply.body).value_or(json::Value())["payload"];
  Status status;
  if (!json::readValue(payload["status"], status)) return unreadable(call);
  if (!status.value) {
    reportFailure(call, "1001");
    return {{}, noConnection};
  }
  return {call.member.empty() ? payload["data"] : payload["data"][call.member], status};
}

Answer unreadable(const Call& call) {
  MyDebug::logError("Exception is Objective Mode data " + std::string(call.source));
  reportFailure(call, "1002");
  return {{}, {false, Texts::server_error_code, Texts::server_error_heading, Texts::server_error_msg}};
}

}  // namespace game_request
