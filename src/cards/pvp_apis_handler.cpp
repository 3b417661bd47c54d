#include "cards/pvp_apis_handler.hpp"

#include <utility>

#include "cards/energy_system_handler.hpp"
#include "cards/pvp_manager.hpp"
#include "cards/pvp_match_result.hpp"
#include "core/player/game_profile_manager.hpp"
#include "core/requests/game_apis.hpp"
#include "shell/loading/pvp_loading_screen.hpp"

namespace json = engine::json;
using Routine = engine::Routine;
using Texts = WebRequestConstants;

ENGINE_COMPONENT(PvPApisHandler)

namespace {

const std::string kNoAddress;

RequestData with(const char* name, RequestData value) {
  RequestData data;
  data[name] = std::move(value);
  return data;
}

std::string envelope(RequestData what, std::string_view userId) {
  return json::write(RequestPostDataWithDict(std::move(what), userId));
}

}  // namespace

void PvPApisHandler::appPaused(bool paused) { PvPManager::instance->appPaused(paused); }

void PvPApisHandler::cover(Text message) {
  coversFetching = true;
  show(message);
}

void PvPApisHandler::show(Text message) {
  if (!PvpLoadingScreen::instance) return;
  isCovering = true;
  message.empty() ? PvpLoadingScreen::instance->Show() : PvpLoadingScreen::instance->Show(message);
}

std::shared_ptr<void> PvPApisHandler::coverWhile(Text message) {
  show(message);
  std::shared_ptr<void> held = awaited.lock();
  if (!held)
    awaited = held = std::shared_ptr<void>(this, [](void*) {
      if (instance) instance->uncover();
    });
  return held;
}

void PvPApisHandler::uncover() {
  coversFetching &= isCardCollectioninProgress || isLeagueCallInProgress || isLeaderboardInprogress;
  if (coversFetching || !awaited.expired()) return;
  if (std::exchange(isCovering, false) && PvpLoadingScreen::instance) PvpLoadingScreen::instance->Hide();
}

template <class Record>
Routine PvPApisHandler::ask(Call call, Callback<Record> callback) {
  std::function<void()> ended;
  if (call.isInProgress) {
    this->*call.isInProgress = true;
    ended = [flag = call.isInProgress] {
      if (!instance) return;
      instance.get()->*flag = false;
      instance->uncover();
    };
  }
  return game_request::ask<Record>(
      {.address = call.address,
       .body = envelope(std::move(call.what), call.userId),
       .accessToken = std::string(call.accessToken),
       .userId = std::string(call.userId),
       .member = call.member,
       .ended = std::move(ended)},
      [callback = std::move(callback), isChange = call.isChange](const auto& record, const Status& status) {
        if (record && isChange && instance) ++instance->acceptedChanges;
        callback(record, Status(true, status));
      });
}

Routine PvPApisHandler::getCardCollection(Text userId, Text accessToken, Callback<std::vector<Card>> callback) {
  return ask(
      {GameAPIs::getCardCollection, "", userId, accessToken, "cards", &PvPApisHandler::isCardCollectioninProgress},
      std::move(callback));
}

Routine PvPApisHandler::getGameData(Text userId, Text accessToken, Callback<PvpGameData> callback) {
  const auto waiting = PvPMatchResult::toSend();
  RequestData result = waiting ? json::valueOf(*waiting) : RequestData::object();
  return ask({GameAPIs::getPvpGameData, with("matchResultRequest", std::move(result)), userId, accessToken, "gameData"},
             std::move(callback));
}

Routine PvPApisHandler::getLeagueInfo(Text userId, Text accessToken, Callback<LeagueInfo> callback) {
  return ask(
      {GameAPIs::getPvpAllLeagues, "", userId, accessToken, "leagueInfo", &PvPApisHandler::isLeagueCallInProgress},
      std::move(callback));
}

Routine PvPApisHandler::getLeaderboard(int limit, Text userId, Text accessToken,
                                       Callback<PvpLeaderBoardData> callback) {
  return ask({GameAPIs::getPvpLeaderBoardData, with("noOfPlayers", limit), userId, accessToken, "leaderboardInfo",
              &PvPApisHandler::isLeaderboardInprogress},
             std::move(callback));
}

Routine PvPApisHandler::sendMatchMakingRequest(Text userId, Text accessToken, Callback<MatchMakingInfo> callback) {
  return ask({GameAPIs::getPvpMatchMaking, "", userId, accessToken, "matchMakingInfo"}, std::move(callback));
}

Routine PvPApisHandler::updateTeam(const Strategy& strategy, Text userId, Text accessToken,
                                   Callback<Strategy> callback) {
  RequestData eleven;
  eleven["bowlingOrder"] = json::valueOf(strategy.bowlingOrder);
  eleven["team"] = json::valueOf(strategy.team);
  eleven["captain"] = std::string(strategy.captain);
  eleven["keeper"] = std::string(strategy.keeper);
  return ask({.address = GameAPIs::getPvpTeamUpdate,
              .what = with("strategy", std::move(eleven)),
              .userId = userId,
              .accessToken = accessToken,
              .member = "strategy",
              .isChange = true},
             std::move(callback));
}

Routine PvPApisHandler::updateMatchResult(const MatchResultRequest& result, Text userId, Text accessToken,
                                          Callback<PvpMatchResultResponseDataReward> callback) {
  return ask({.address = GameAPIs::getPvpMatchResult,
              .what = with("matchResultRequest", json::valueOf(result)),
              .userId = userId,
              .accessToken = accessToken,
              .member = "matchResultResponse",
              .isChange = true},
             std::move(callback));
}

Routine PvPApisHandler::upgradeCard(Text keyname, Text userId, Text accessToken, Callback<CardUpgradeInfo> callback) {
  return ask({.address = GameAPIs::getPvpCardUpgrade,
              .what = with("keyname", keyname),
              .userId = userId,
              .accessToken = accessToken,
              .member = "cardUpgradeInfo",
              .isChange = true},
             std::move(callback));
}

Routine PvPApisHandler::getBagData(const BagReqesetData& bags, Text userId, Text accessToken,
                                   Callback<PvpBagResponseData> callback) {
  return ask({.address = GameAPIs::getbagDropData,
              .what = json::valueOf(bags),
              .userId = userId,
              .accessToken = accessToken,
              .member = "",
              .isChange = true},
             std::move(callback));
}

Routine PvPApisHandler::getHistoryMatches(Text userId, Text accessToken, Callback<std::vector<HistoryMatch>> callback) {
  return ask({kNoAddress, "", userId, accessToken, "historyMatches"}, std::move(callback));
}
Routine PvPApisHandler::getUserStats(Text userId, Text accessToken, Callback<UserStats> callback) {
  return ask({kNoAddress, "", userId, accessToken, "stats"}, std::move(callback));
}

// The older calls, which report errors separately.

template <class Record>
Routine PvPApisHandler::askWithError(std::string address, std::string body, std::optional<std::string> accessToken,
                                     const char* member, Result<Record> result, Error error) {
  const game_request::Asking asking(accessToken ? GameProfileManager::currentUserId() : "");
  const engine::http::Reply reply = co_await game_request::send(address, std::move(body), accessToken);
  if (asking.isForgotten()) co_return;
  const auto fail = [&](const std::string& message, long long code) {
    error({true, message, code});
    result(std::nullopt);
  };
  if (reply.failed()) co_return fail(reply.error, reply.status);
  if (reply.body.empty()) co_return fail("Response data is empty", Texts::null_Or_Empty_Response_Data);
  const json::Value payload = json::parse(reply.body).value_or(json::Value())["payload"];
  Status status;
  if (json::readValue(payload["status"], status) && !status.value) co_return fail(status.message, status.code);
  Record record{};
  if (!status.value || !json::readValue(payload["data"][member], record))
    co_return fail("Response data deserialisation error ", Texts::invalid_Response_JSON_Data);
  result(std::move(record));
}

Routine PvPApisHandler::getCricketbagsConfig(Text userId, Text accessToken, Result<CricketBagsInfo> result,
                                             Error error) {
  return askWithError(GameAPIs::getbagDropData, envelope("", userId), std::string(accessToken), "cricketBagsInfo",
                      std::move(result), std::move(error));
}
Routine PvPApisHandler::updateEnergy(bool isRewarded, Text userId, Text accessToken, Result<EnergySystem> result,
                                     Error error) {
  return askWithError(kNoAddress, envelope(with("isRewarded", isRewarded), userId), std::string(accessToken),
                      "energySystem", std::move(result), std::move(error));
}
Routine PvPApisHandler::getReferralBonus(Text userId, Text accessToken, Result<PvPReferralBonus> result, Error error) {
  return askWithError(GameAPIs::getReferralBonus, envelope(RequestData::object(), userId), std::string(accessToken),
                      "referralBonus", std::move(result), std::move(error));
}
Routine PvPApisHandler::isInstalledFromReferral(Text senderId, Text userId, Text accessToken,
                                                std::function<void(bool)> result, Error error) {
  return askWithError<bool>(
      kNoAddress, envelope(with("senderId", senderId), userId), std::string(accessToken), "isInstalledFromReferral",
      [result = std::move(result)](const std::optional<bool>& is) { result(is.value_or(false)); }, std::move(error));
}
Routine PvPApisHandler::getCoinpacksInfo(Text userId, Text accessToken, Result<CoinPacksInfo> result, Error error) {
  return askWithError(kNoAddress, envelope("", userId), std::string(accessToken), "coinPacksInfo", std::move(result),
                      std::move(error));
}
Routine PvPApisHandler::buyCoinPack(Text productId, Text userId, Text accessToken, Result<Wallet> result, Error error) {
  return askWithError(kNoAddress, envelope(with("productId", productId), userId), std::string(accessToken), "wallet",
                      std::move(result), std::move(error));
}
Routine PvPApisHandler::getCricketBagReward(int bagId, bool isReferralBonus, int receiverId, Text userId,
                                            Text accessToken, Result<CricketBagsRewardInfo> result, Error error) {
  RequestData what;
  what["cricketBagId"] = bagId;
  what["isReferralBonus"] = isReferralBonus;
  what["receiverId"] = receiverId;
  return askWithError(GameAPIs::getCricketBagReward, envelope(std::move(what), userId), std::string(accessToken),
                      "cricketBagsRewardInfo", std::move(result), std::move(error));
}

Routine PvPApisHandler::login(const RegisterationRequest& who, Result<UserProfile> result, Error error) {
  RequestData what;
  what["userType"] = who.userType;
  what["name"] = who.name;
  what["emailId"] = std::string(who.emailId);
  what["googleId"] = who.googleId;
  what["googleAccessToken"] = who.googleAccessToken;
  return askWithError(GameAPIs::gameLogin, envelope(std::move(what), ""), std::nullopt, "userProfile",
                      std::move(result), std::move(error));
}
