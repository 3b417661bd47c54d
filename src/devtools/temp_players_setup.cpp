#include "devtools/temp_players_setup.hpp"

#include "core/config/build_settings.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/requests/game_apis.hpp"
#include "core/requests/web_request.hpp"
#include "engine/files.hpp"
#include "engine/http.hpp"

ENGINE_COMPONENT(TempPlayersSetup)

void TempPlayersSetup::start() {
  loadBotsStrategy();
  for (int user = 0; user < kUsers; ++user) getCardCollection(std::to_string(user));
}

void TempPlayersSetup::loadBotsStrategy() {
  const auto text = engine::files::resource("data/bots_strategy.json");
  if (!text || !engine::json::read(strategies, *text)) return MyDebug::logError("The bots' elevens cannot be read");
  std::string first;
  for (const BotStrategy& bot : strategies.bot_strategy)
    if (!bot.team.empty()) first += (first.empty() ? "" : " ") + bot.team.front();
  MyDebug::_log("here ", first);
}

void TempPlayersSetup::getCardCollection(const std::string& userid) {
  run(ask(userid, BuildSettings::get().testUsersToken));
}

engine::Routine TempPlayersSetup::ask(std::string userid, std::string token) {
  const RequestPostDataWithoutDict<std::string> body("", GameAPIs::partnerNameVal, GameAPIs::versionNumberVal,
                                                     GameAPIs::versionNameVal, GameAPIs::packageNameVal, userid);
  engine::http::Request request = engine::http::json(GameAPIs::GetTestCollectionUrl(), engine::json::write(body), 30);
  request.headers.emplace_back("access_token", token);
  const engine::http::Reply reply = co_await engine::http::send(std::move(request));
  // Only the status is logged: the reply contains data of a user.
  MyDebug::_log("CardCollection Response : ", reply.failed() ? reply.error : std::to_string(reply.status));
}
