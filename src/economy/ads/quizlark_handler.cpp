#include "economy/ads/quizlark_handler.hpp"

#include <algorithm>

#include "core/config/build_settings.hpp"
#include "core/config/core_config.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/requests/game_apis.hpp"
#include "engine/http.hpp"
#include "engine/local_server.hpp"
#include "engine/text.hpp"
#include "shell/shell_config.hpp"

ENGINE_COMPONENT(QuizlarkHandler)

namespace {

int priorityOf(const Quizlark::Promotion& promotion) { return engine::text::toInt(promotion.priority).value_or(0); }

/// The answer of the server inside the game, where there is no partner: no promotions.
[[maybe_unused]] const bool servesPromotions = [] {
  engine::local_server::add("promotion/list.json", [](const auto&) {
    return engine::local_server::answer(R"({"status":"SUCCESS","result":[{"data":{"promotions":[]}}]})");
  });
  return true;
}();

}  // namespace

void QuizlarkHandler::Call() {
  if (ShellConfig::get().enableQuizlark && !isFetching) run(fetch(), engine::WhenHidden::goesOn);
}

bool QuizlarkHandler::HasActivePromotions() const {
  return !promotions.empty() &&
         std::ranges::all_of(promotions, [this](const auto& each) { return texturesDict.contains(each.id); });
}

engine::Routine QuizlarkHandler::fetch() {
  isFetching = true;
  const BuildSettings& settings = BuildSettings::get();
  auto request = engine::http::json(GameAPIs::GetPromotionAPIUrl(TestMode), R"({"target_app":"KOVA_CRICKET"})",
                                    CoreConfig::get().requestTimeout);
  request.headers.emplace_back("Authorization", TestMode ? settings.promotionTestToken : settings.promotionToken);
  const engine::http::Reply reply = co_await engine::http::send(std::move(request));
  isFetching = false;
  if (reply.failed()) co_return MyDebug::logError("The promotions cannot be fetched: " + reply.error);
  if (!takeList(reply.body)) co_return;
  for (const Quizlark::Promotion& promotion : promotions) run(fetchBanner(promotion), engine::WhenHidden::goesOn);
}

bool QuizlarkHandler::takeList(const std::string& reply) {
  if (reply.empty()) return false;
  const auto list = engine::json::read<Quizlark::QuizlarkResponseRoot>(reply);
  if (!list) MyDebug::logError("The promotions cannot be read");
  if (!list || list->status != "SUCCESS" || list->result.empty()) return false;
  promotions = list->result.front().data.promotions;
  std::ranges::stable_sort(promotions, {}, priorityOf);
  return true;
}

engine::Routine QuizlarkHandler::fetchBanner(Quizlark::Promotion promotion) {
  const auto reply =
      co_await engine::http::send(engine::http::get(promotion.banner_url, CoreConfig::get().requestTimeout));
  const auto banner = engine::ui::Sprite::fromPng(reply.body);
  if (reply.failed() || !banner) co_return;
  texturesDict[promotion.id] = banner;
  OnTextureLoad.raise(promotion);
}
