#include "hud/quiz_reward.hpp"

#include <utility>

#include "core/analytics/analytics_event_system.hpp"
#include "core/config/build_settings.hpp"
#include "core/config/core_config.hpp"
#include "core/game_utility.hpp"
#include "core/my_math.hpp"
#include "engine/http.hpp"
#include "engine/json.hpp"
#include "engine/services_device.hpp"
#include "engine/text.hpp"
#include "shell/loading/pvp_loading_screen.hpp"

using engine::text::percentEncoded;

ENGINE_COMPONENT(QuizReward)

namespace {

struct QuizAnswer {
  int status_code = 0;
  FIELDS(status_code)
};

void tell(const char* action, const char* failure = "None") {
  AnalyticsEventSystem::AdsEvent("rewardedVideo", action, "quizByte", "RV_MatchRewardDoubler", failure, {});
}

}  // namespace

void QuizReward::open(std::function<void(bool isEarned)> then) {
  const BuildSettings& settings = BuildSettings::get();
  answered = std::move(then);
  uniqueKey = Kova::Core::Common::MyMath::getUniqueKey();
  tell("started");
  isAway = engine::device::openLink(settings.quizPage + "/open?src_domain=" + percentEncoded(settings.publisherDomain) +
                                    "&handshakekey=" + percentEncoded(uniqueKey));
  if (!isAway) end(false);
}

void QuizReward::appFocus(bool focus) {
  if (!focus || !std::exchange(isAway, false)) return;
  GameUtility::IsInternetAvailable() ? void(run(check())) : end(false);
}

engine::Routine QuizReward::check() {
  const BuildSettings& settings = BuildSettings::get();
  engine::http::Request request =
      engine::http::get(settings.quizCheckPage + "/api/v1/validatefunquiz/" + percentEncoded(settings.publisherDomain) +
                            "/" + percentEncoded(uniqueKey),
                        CoreConfig::get().requestTimeout);
  request.headers = {{"Content-Type", "application/json"}};
  auto patience = later(1, [] {
    if (!PvpLoadingScreen::IsVisible()) PvpLoadingScreen::instance->Show("Fetching your reward...");
  });
  const engine::http::Reply reply = co_await engine::http::send(std::move(request));
  patience.stop();
  PvpLoadingScreen::instance->Hide();

  QuizAnswer answer;
  const bool isReadable = !reply.failed() && engine::json::read(answer, reply.body);
  if (!isReadable)
    tell("failed", reply.failed() ? "ConnectionError" : "ServerError");
  else
    tell(answer.status_code == 200 ? "completed" : "cancelled");
  end(isReadable && answer.status_code == 200);
}

void QuizReward::end(bool isEarned) {
  if (const auto then = std::exchange(answered, nullptr)) then(isEarned);
}
