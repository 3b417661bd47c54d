#include "modes/levels/level_based_mode_apis_handler.hpp"

#include "core/analytics_event_system.hpp"
#include "core/core_config.hpp"
#include "core/game_apis.hpp"
#include "core/my_crypto.hpp"
#include "core/my_debug.hpp"
#include "engine/time.hpp"
#include "shell/pvp_loading_screen.hpp"

namespace json = engine::json;
using Texts = WebRequestConstants;

ENGINE_COMPONENT(LevelBasedModeApisHandler)

engine::Ref<LevelBasedModeApisHandler> LevelBasedModeApisHandler::instance;

void LevelBasedModeApisHandler::_getObjective(std::string_view version, Callback<Objectives> callback) {
  RequestData data;
  data["configVersion"] = version;
  const RequestPostDataWithDict app(RequestData{}, "");
  const PMRequestPostDataWihoutDict body{std::move(data), app.partnerName, app.versionNumber,
                                         app.versionName, app.packageName, ""};
  run(ask(Call{GameAPIs::zjObjectiveURL, json::write(body), "", "KovaJourney_ObjectiveConfig", nullptr, "",
               isObjectiveCallRunning},
          std::move(callback)),
      engine::WhenHidden::goesOn);
}

void LevelBasedModeApisHandler::_getTrophiesData(std::string_view checkSum, Callback<LevelAndTrophiesData> callback) {
  RequestData data;
  data["checksum"] = checkSum;
  run(ask(Call{GameAPIs::zjPlayerDataURL, json::write(RequestPostDataWithDict(std::move(data))), "",
               "KovaJourney_PlayerLeveldata", "1001", "", isTrophiesDataCallRunning},
          std::move(callback)),
      engine::WhenHidden::goesOn);
}

void LevelBasedModeApisHandler::_updateMatchResultAPICall(MatchResultRequestForLBQuickMode qmr, std::string_view userID,
                                                          std::string_view accessToken,
                                                          Callback<LBQuickMatchResultResponse> callback) {
  PvpLoadingScreen::instance->Show("Updating Match Result");
  const LBQuickMatchResult& result = qmr.quickMatchResultRequest;
  qmr.timestamp = static_cast<std::int64_t>(engine::time::unixSeconds());
  qmr.checksum =
      Kova::Core::Common::CryptoLib::Encrypt(std::to_string(result.currentLevel) + std::to_string(result.trophies) +
                                             std::string(userID) + std::to_string(qmr.timestamp));
  const RequestPostDataWithDict body(json::parse(json::write(qmr)).value_or(RequestData()), userID);
  run(ask(Call{GameAPIs::zjMatchResultURL, json::write(body), std::string(accessToken), "KovaJourney_MatchResult",
               nullptr, "matchResultResponse", isMatchResultCallRunning},
          std::move(callback)),
      engine::WhenHidden::goesOn);
}

template <class Record>
engine::Routine LevelBasedModeApisHandler::ask(Call call, Callback<Record> callback) {
  auto request = engine::http::json(call.address, std::move(call.body), CoreConfig::get().requestTimeout);
  request.headers.emplace_back("access_token", call.accessToken);
  call.isRunning = true;
  const engine::http::Reply reply = co_await engine::http::send(std::move(request));
  call.isRunning = false;

  Answer answer = answerOf(reply, call);
  Record record;
  if (answer.status.value && !json::readValue(answer.data, record)) answer = unreadable(call);
  callback(answer.status.value ? std::optional(std::move(record)) : std::nullopt, answer.status);
}

LevelBasedModeApisHandler::Answer LevelBasedModeApisHandler::answerOf(const engine::http::Reply& reply,
                                                                      const Call& call) {
  const Status noConnection(false, Texts::network_or_server_error_code, Texts::no_internet_heading,
                            Texts::no_internet_message);
  if (reply.failed()) {
    AnalyticsEventSystem::FailureDetection(call.source, call.unanswered ? call.unanswered : reply.error);
    return {{}, noConnection};
  }
  if (reply.body.empty()) {
    AnalyticsEventSystem::FailureDetection(call.source, "403");
    return {{}, {false, Texts::null_Or_Empty_Response_Data, "", "Response data is empty"}};
  }
  const json::Value payload = json::parse(reply.body).value_or(json::Value())["payload"];
  Status status;
  if (!json::readValue(payload["status"], status)) return unreadable(call);
  if (!status.value) {
    AnalyticsEventSystem::FailureDetection(call.source, "1001");
    return {{}, noConnection};
  }
  return {*call.member ? payload["data"][call.member] : payload["data"], status};
}

LevelBasedModeApisHandler::Answer LevelBasedModeApisHandler::unreadable(const Call& call) {
  MyDebug::logError("Exception is Objective Mode data " + std::string(call.source));
  AnalyticsEventSystem::FailureDetection(call.source, "1002");
  return {{}, {false, Texts::server_error_code, Texts::server_error_heading, Texts::server_error_msg}};
}
