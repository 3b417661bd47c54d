#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>

#include "core/app_config.hpp"
#include "core/core_services.hpp"
#include "core/game_profile_manager.hpp"
#include "core/local_services.hpp"
#include "core/qx_app_config.hpp"
#include "core/qx_timer.hpp"
#include "engine/json.hpp"
#include "engine/local_server.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/random.hpp"
#include "engine/scene.hpp"
#include "shell/modal_panel.hpp"

namespace json = engine::json;
namespace server = engine::local_server;

namespace {

/// Damages texts the way that servers, disks and attackers do.
class Damage {
 public:
  std::string operator()(const json::Value& good) {
    json::Value value = good;
    for (int i = random_.range(1, 5); i > 0; --i) twist(value);
    std::string text = value.write();
    if (random_.chance(20)) text.resize(index(text.size() + 1));
    if (random_.chance(20) && !text.empty()) text[index(text.size())] = static_cast<char>(random_.range(0, 256));
    return text;
  }

 private:
  std::size_t index(std::size_t size) { return static_cast<std::size_t>(random_.range(0, static_cast<int>(size))); }

  void twist(json::Value& value) {
    if (!value.items().empty() && !random_.chance(15)) return twist(value.items()[index(value.items().size())]);
    const json::Value odd[] = {{},
                               true,
                               0,
                               -1,
                               INT64_MAX,
                               1e300,
                               0.5,
                               "",
                               "../../x",
                               "\xFF\xFE",
                               std::string(5000, 'a'),
                               json::Value::list(),
                               json::Value::object(),
                               "-2147483648",
                               "{\"Quick\":[]}"};
    value = odd[index(std::size(odd))];
  }

  engine::Random random_{
      static_cast<std::uint64_t>(std::getenv("FUZZ_SEED") ? std::atoi(std::getenv("FUZZ_SEED")) : 1)};
};

bool timeIsUp() {
  static const auto begun = std::chrono::steady_clock::now();
  const char* seconds = std::getenv("FUZZ_SECONDS");
  return std::chrono::steady_clock::now() - begun > std::chrono::seconds(seconds ? std::atoi(seconds) : 1);
}

/// FUZZ_SECONDS=3600 FUZZ_SEED=2 build/damaged_texts looks harder.
TEST(OutsideTexts, DoNoHarm) {
  engine::preferences::removeAll();
  CoreServices::ensure();
  engine::runFrames(20);
  engine::openEmptyScene("MainMenu");
  auto& manager = *GameProfileManager::instance;

  const json::Value config = *json::parse(json::write(*QxAppConfig::config));
  const json::Value time = *json::parse(R"({"serverTime":"25-12-2024 7:05:09 PM"})");
  json::Value login = *json::parse(R"({"payload":{"status":{"value":true,"code":1,"heading":"","message":""},
                                       "data":{"isNewDevice":false}}})");
  UserProfile profile;
  profile.userId = "u1";
  profile.unlockedItems.resize(2);
  login["payload"]["data"]["userProfile"] = *json::parse(json::write(profile));

  engine::logPrints = false;
  Damage damage;
  while (!timeIsUp()) {
    const auto reply = [&damage](const char* path, const json::Value& good) {
      server::add(path, [text = damage(good)](const auto&) { return server::answer(text); });
    };
    reply("1.0/Gettime", time);
    reply("v2/LoginController/login", login);
    QXTimer::instance->GetTimeAPiCall(true);
    manager.IsLoggedIn = false;
    manager.DoSignIn();
    QxAppConfig::FromJsonOverwrite(damage(config), true);
    engine::runFrames(5);
    ModalPanel::Instance().ClosePanel();

    ASSERT_FALSE(manager.IsGameLoginInProgress);
    ASSERT_TRUE(manager.currentUser);
    manager.currentUser->UpdateWallet(manager.tempProfile ? manager.tempProfile->wallet : Wallet(), true);
    ASSERT_FALSE(GameMode::quick->allowedOvers.empty());
    ASSERT_EQ(QxAppConfig::config->quick, GameMode::quick);
    ASSERT_EQ(QxAppConfig::config->customSeriesConfig.size(), 3u);
    ASSERT_FALSE(StadiumInfo::allStadiums.empty());
    ASSERT_TRUE(json::parse(json::write(*QxAppConfig::config)));
  }
  engine::logPrints = true;
  addLocalServices();
  QxAppConfig::reset();
  CoreServices::instance->object.destroy();
  engine::runFrames(1);
}

}  // namespace
