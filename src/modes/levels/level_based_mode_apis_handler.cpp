#include "modes/levels/level_based_mode_apis_handler.hpp"

#include <algorithm>
#include <numeric>

#include "core/my_crypto.hpp"
#include "core/player/game_profile_manager.hpp"
#include "core/requests/game_apis.hpp"
#include "economy/server/account_store.hpp"
#include "engine/time.hpp"
#include "modes/levels/level_based_quick_mode_config.hpp"
#include "modes/levels/level_genration_handler.hpp"
#include "shell/loading/pvp_loading_screen.hpp"

namespace json = engine::json;

ENGINE_COMPONENT(LevelBasedModeApisHandler)

void LevelBasedModeApisHandler::wake() {
  AccountStore::madeAgain.join(*this, [](Account& account) {
    const auto progress = LevelBasedQuickModeConfig::trophiesOf(account.userId);
    if (!progress) return;
    account.maxReachedLevel = progress->maxReachedLevel;
    account.trophies = progress->trophies;
    account.chests.resize(static_cast<std::size_t>(std::max(0, progress->maxReachedLevel)));
    std::iota(account.chests.begin(), account.chests.end(),
              1);  // these chests were opened before: their content is in the purse
  });
}

void LevelBasedModeApisHandler::_getObjective(std::string_view version, Callback<Objectives> callback) {
  RequestData data;
  data["configVersion"] = version;
  const RequestPostDataWithDict app(RequestData{}, "");
  const PMRequestPostDataWihoutDict body{std::move(data), app.partnerName, app.versionNumber,
                                         app.versionName, app.packageName, ""};
  ask({.address = GameAPIs::zjObjectiveURL, .body = json::write(body), .source = "KovaJourney_ObjectiveConfig"},
      isObjectiveCallRunning, std::move(callback));
}

void LevelBasedModeApisHandler::_getTrophiesData(std::string_view checkSum, Callback<LevelAndTrophiesData> callback) {
  RequestData data;
  data["checksum"] = checkSum;
  ask({.address = GameAPIs::zjPlayerDataURL,
       .body = json::write(RequestPostDataWithDict(std::move(data))),
       .userId = GameProfileManager::currentUserId(),
       .source = "KovaJourney_PlayerLeveldata",
       .unanswered = "1001",
       .ended =
           [] {
             if (LevelGenrationHandler::isShown() && PvpLoadingScreen::instance) PvpLoadingScreen::instance->Hide();
           }},
      isTrophiesDataCallRunning, std::move(callback));
}

void LevelBasedModeApisHandler::_updateMatchResultAPICall(MatchResultRequestForLBQuickMode qmr, std::string_view userID,
                                                          std::string_view accessToken,
                                                          Callback<LBQuickMatchResultResponse> callback, bool covers) {
  if (covers) PvpLoadingScreen::instance->Show("Updating Match Result");
  const LBQuickMatchResult& result = qmr.quickMatchResultRequest;
  qmr.timestamp = static_cast<std::int64_t>(engine::time::unixSeconds());
  qmr.checksum =
      Kova::Core::Common::CryptoLib::Encrypt(std::to_string(result.currentLevel) + std::to_string(result.trophies) +
                                             std::string(userID) + std::to_string(qmr.timestamp));
  const RequestPostDataWithDict body(json::valueOf(qmr), userID);
  ask({.address = GameAPIs::zjMatchResultURL,
       .body = json::write(body),
       .accessToken = std::string(accessToken),
       .userId = std::string(userID),
       .member = "matchResultResponse",
       .source = "KovaJourney_MatchResult",
       .ended =
           [covers] {
             // null while the game closes
             if (covers && PvpLoadingScreen::instance) PvpLoadingScreen::instance->Hide();
           }},
      isMatchResultCallRunning, std::move(callback));
}

template <class Record>
void LevelBasedModeApisHandler::ask(game_request::Call call, bool& isRunning, Callback<Record> callback) {
  isRunning = true;
  call.ended = [&isRunning, uncover = std::move(call.ended)] {
    isRunning = false;
    if (uncover) uncover();
  };
  run(game_request::ask<Record>(std::move(call), std::move(callback)), engine::WhenHidden::goesOn);
}
