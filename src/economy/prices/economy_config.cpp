#include "economy/prices/economy_config.hpp"

#include "core/config/build_settings.hpp"
#include "core/config/core_config.hpp"
#include "core/game_utility.hpp"
#include "core/my_binary.hpp"
#include "core/requests/game_apis.hpp"
#include "core/requests/web_request.hpp"
#include "economy/economy_manager.hpp"
#include "economy/payments/my_security.hpp"
#include "economy/prices/economy_tables.hpp"
#include "engine/http.hpp"
#include "engine/json_shape.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/time.hpp"

namespace json = engine::json;
namespace preferences = engine::preferences;

ENGINE_COMPONENT(EconomyConfig)

namespace {

constexpr const char* kEconomy = "economy";
/// The key for the version of the game that wrote the file. Another version starts again with its own economy.
constexpr const char* kWrittenBy = "currenVersion";

std::filesystem::path economyFile() { return GameUtility::PathStub() + "/EconomyConfig.kova"; }

EconomyDataResources sealed(EconomyData economy) {
  EconomyDataResources resources{std::move(economy)};
  MySecurity::Sign(resources.economyData, std::to_string(engine::time::unixSeconds()));
  return resources;
}

bool isGenuine(const EconomyData& economy) { return MySecurity::Verify(economy, economy.checksum, economy.timeStamp); }

/// The stored economy. Nothing where this version has not written one, or where somebody has changed it.
std::optional<EconomyDataResources> kept() {
  if (preferences::getText(kWrittenBy, "0") != EconomyConfig::kBuiltInVersion) return std::nullopt;
  auto saved = MyBinary::Load<EconomyDataResources>(economyFile(), kEconomy);
  return saved && isGenuine(saved->economyData) ? std::move(saved) : std::nullopt;
}

void save(const EconomyDataResources& resources) {
  const preferences::Together together;
  if (!MyBinary::Save(economyFile(), kEconomy, resources)) return engine::logError("The economy could not be saved");
  preferences::set(kWrittenBy, EconomyConfig::kBuiltInVersion);
}

}  // namespace

void EconomyConfig::wake() {
  EconomyData economy = load().economyData;
  version = economy.version;
  engine::logInfo("LOADED CONFIG " + version);
  EconomyManager::instance->SetEconomyData(std::move(economy));
}

EconomyDataResources EconomyConfig::load() {
  if (const auto saved = kept()) return *saved;
  EconomyDataResources builtIn = sealed(builtInEconomy());
  save(builtIn);
  return builtIn;
}

void EconomyConfig::beginWithServers() {
  if (!BuildSettings::get().economyHost.empty()) return;
  const auto saved = kept();
  EconomyData newest = serversEconomy();
  if (!saved || saved->economyData.version != newest.version) save(sealed(std::move(newest)));
}

void EconomyConfig::Refresh(std::string_view newVersion) {
  run(fetch(std::string(newVersion)), engine::WhenHidden::goesOn);
}

engine::Routine EconomyConfig::fetch(std::string wanted) {
  RequestData data;
  data["economyVersion"] = wanted;
  const auto reply = co_await engine::http::send(
      engine::http::json(GameAPIs::economyConfig, json::write(RequestPostDataWithDict(std::move(data))),
                         CoreConfig::get().requestTimeout));
  if (reply.failed() || reply.body.empty()) co_return;
  const json::Value payload = json::parse(reply.body).value_or(json::Value())["payload"];
  if (!payload["status"]["value"].asBool()) co_return;

  EconomyDataResources fetched;
  const json::Value& answer = payload["data"];
  json::readValue(json::withNamesOf<EconomyDataResources>(answer["config"]), fetched);
  fetched.economyData.checksum = answer["checksum"].asText();
  fetched.economyData.timeStamp = answer["timeStamp"].asText();
  if (!isGenuine(fetched.economyData)) co_return engine::logWarning("The economy that came is not the server's own");
  save(fetched);
}
