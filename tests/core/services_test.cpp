#include <gtest/gtest.h>

#include "core/analytics_event_system.hpp"
#include "core/app_config.hpp"
#include "core/core_services.hpp"
#include "core/game_apis.hpp"
#include "core/game_profile_manager.hpp"
#include "core/gpg_login_manager.hpp"
#include "core/local_services.hpp"
#include "core/no_internet_handler.hpp"
#include "core/pvp_loading_screen.hpp"
#include "core/qx_app_config.hpp"
#include "core/qx_timer.hpp"
#include "engine/dates.hpp"
#include "engine/files.hpp"
#include "engine/input.hpp"
#include "engine/local_server.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/services_device.hpp"
#include "engine/services_player.hpp"
#include "engine/time.hpp"
#include "presentation/stadium_info.hpp"
#include "shell/modal_panel.hpp"
#include "shell/notification_message.hpp"

namespace preferences = engine::preferences;
namespace server = engine::local_server;
using engine::runFrames;
using engine::runUntil;

namespace {

/// The game's services as at a start, on a device of its own.
class Services : public testing::Test {
 protected:
  ~Services() override {
    stop();
    server::setAnswering(true);
    addLocalServices();
    engine::player::setNextOutcome(engine::player::SignIn::success);
  }
  static void begin() {
    stop();
    CoreServices::ensure();
    runFrames(1);
  }
  static void stop() {
    if (CoreServices::instance) CoreServices::instance->object.destroy();
    runFrames(1);
  }
  static void answer(const char* path, const std::string& text) {
    server::add(path, [text](const auto&) { return server::answer(text); });
  }
  /// The button with this text, if it can be seen.
  static engine::ui::Button* button(const std::string& text) {
    for (const char* name : {"yes", "no", "cancel"}) {
      auto& found = dynamic_cast<engine::ui::Button&>(ModalPanel::Instance().object.need(name));
      if (found.text == text && found.isActive()) return &found;
    }
    return nullptr;
  }
  static void press(const std::string& text) {
    ASSERT_TRUE(button(text)) << "no button " << text;
    button(text)->press();
  }

 private:
  const bool emptied = [] {
    preferences::removeAll();
    return true;
  }();
};

TEST_F(Services, TheFirstStartSignsTheLocalPlayerIn) {
  begin();
  EXPECT_TRUE(GameProfileManager::instance->currentUser->IsOrphanUser());
  EXPECT_EQ(preferences::getText("CurrentActiveUserId"), "Orphan_GP");
  ASSERT_TRUE(
      runUntil([] { return QxAppConfig::instance->appConfigLoaded && QXTimer::instance->hasServerTime(); }, 60));
  EXPECT_TRUE(QxAppConfig::GetModeAccessibilityWithoutLogin("Quick"));
  ASSERT_TRUE(runUntil([] { return GPGLoginManager::instance->IsGooglePlayLoggedIn(); }, 60));
  // A guest logs in visibly, from the main menu.
  EXPECT_FALSE(GameProfileManager::instance->IsGameLoginInProgress);
  engine::openEmptyScene("MainMenu");
  GameProfileManager::instance->DoSignIn();
  EXPECT_TRUE(PvpLoadingScreen::IsVisible());
  ASSERT_TRUE(runUntil([] { return GameProfileManager::instance->IsLoggedIn; }, 60));
  EXPECT_FALSE(PvpLoadingScreen::IsVisible());
}

TEST_F(Services, AFirstStartReachesTheMenuWhateverTheServersDoAndSaysWhatIsWrong) {
  const struct {
    const char* name;
    bool online, answering;
    const char* told;
  } starts[] = {
      {"offline", false, true, "No Internet, Unable to login "},
      {"a server that stalls", true, false, "Logging In"},
      {"a server that answers nonsense", true, true,
       "Couldn't login due to unexpected error.\nPlease try again later."},
  };
  for (const auto& start : starts) {
    SCOPED_TRACE(start.name);
    preferences::removeAll();
    for (const char* path : {"1.0/Configapp", "1.0/Gettime", "v2/LoginController/login"}) answer(path, "<nonsense");
    server::setAnswering(start.answering);
    engine::openEmptyScene("MainMenu");
    begin();
    engine::device::setNetwork(start.online ? engine::device::Network::up : engine::device::Network::down);
    runFrames(60);

    EXPECT_TRUE(GameProfileManager::instance->currentUser->IsOrphanUser());
    EXPECT_FALSE(StadiumInfo::allStadiums.empty());
    EXPECT_EQ(GameMode::quick, QxAppConfig::config->quick);
    std::string told;
    const std::function<void(const engine::Object&)> read = [&](const engine::Object& at) {
      if (const auto* text = dynamic_cast<const engine::ui::Text*>(&at); text && at.isActive())
        told += text->text + "|";
      for (const engine::Object* child : at.children()) read(*child);
    };
    read(CoreServices::instance->object);
    EXPECT_NE(told.find(start.told), std::string::npos) << told;
    ModalPanel::Instance().ClosePanel();
  }
}

TEST_F(Services, EveryFailedLoginCanBeRepeated) {
  begin();
  ASSERT_TRUE(runUntil([] { return GPGLoginManager::instance->IsGooglePlayLoggedIn(); }, 60));
  engine::openEmptyScene("MainMenu");
  auto& manager = *GameProfileManager::instance;
  int code = 0;
  manager.OnLoginFailed.join(manager, [&](const Status& status, bool) { code = status.code; });
  preferences::set("someKey", "text");
  const std::string head = R"({"payload":{"status":{"value":true,"code":1},"data":)";
  const std::pair<std::string, int> replies[] = {
      {"", 403},
      {"<html>", 201},
      {"{}", 201},
      {head + "null}}", 201},
      {head + R"({"isNewDevice":"no","userProfile":{}}}})", 201},
      {head + R"({"isNewDevice":false,"userProfile":{"userId":""}}}})", 201},
      {head + R"({"isNewDevice":false,"userProfile":{"userId":"someKey"}}}})", 201},
      {R"({"payload":{"status":{"value":false,"code":77,"heading":"h","message":"m"},"data":null}})", 77},
  };
  for (const auto& [reply, expected] : replies) {
    answer("v2/LoginController/login", reply);
    code = 0;
    manager.DoSignIn();
    ASSERT_TRUE(runUntil([&] { return code != 0; }, 60)) << reply;
    EXPECT_EQ(code, expected) << reply;
    EXPECT_FALSE(manager.IsLoggedIn || manager.IsGameLoginInProgress || PvpLoadingScreen::IsVisible());
    press("OK");
  }
  EXPECT_EQ(preferences::getText("someKey"), "text");
}

TEST_F(Services, ASignInThatCannotBeginLeavesTheWayFree) {
  engine::player::setNextOutcome(std::nullopt);
  begin();
  EXPECT_FALSE(GPGLoginManager::instance->isLoginInProgress);
  EXPECT_TRUE(NotificationMessage::nm->isShowing());
  engine::player::setNextOutcome(engine::player::SignIn::success);
  GameProfileManager::instance->OnSignInButton();
  EXPECT_TRUE(runUntil([] { return GPGLoginManager::instance->IsGooglePlayLoggedIn(); }, 60));
}

TEST_F(Services, ADamagedProfileGivesWayToTheGuestUntilTheNextLogin) {
  preferences::set("CurrentActiveUserId", "u1");
  preferences::set("u1", "{\"userId\":");
  answer("v2/LoginController/login",
         R"({"payload":{"status":{"value":true},"data":{"isNewDevice":false,"userProfile":{"userId":"u1"}}}})");
  begin();
  auto& manager = *GameProfileManager::instance;
  EXPECT_TRUE(manager.currentUser->IsOrphanUser());
  EXPECT_EQ(engine::files::read(engine::files::dataFolder() / "profile_u1.damaged1"), "{\"userId\":");
  engine::openEmptyScene("MainMenu");
  EXPECT_TRUE(runUntil([&] { return manager.currentUser->userId == "u1"; }, 60));
}

TEST_F(Services, AConfigurationChangesWhatItNamesAndNothingElse) {
  begin();
  const auto quick = GameMode::quick;
  const int wickets = quick->availableWickets.at(0);
  answer("1.0/Configapp", R"({"qxAppConfig":{"requestTimeout":9999,"directHitChance":"much","batchSize":null,
    "quick":{"allowedOvers":[]},"t20":{"enableDls":false},"modeAccessibilityWithoutNet":"{\"Quick\":true}",
    "modeAccessibilityWithoutLogin":"nonsense"}})");
  preferences::removeAll();
  begin();
  ASSERT_TRUE(runUntil([] { return QxAppConfig::instance->appConfigLoaded; }, 60));
  const AppConfig& config = *QxAppConfig::config;
  EXPECT_EQ(config.requestTimeout, 60);
  EXPECT_EQ(config.directHitChance, 0.15f);
  EXPECT_EQ(config.batchSize, 2);
  EXPECT_FALSE(GameMode::t20->enableDls);
  EXPECT_EQ(config.t20, GameMode::t20);
  EXPECT_FALSE(GameMode::quick->allowedOvers.empty());
  EXPECT_EQ(GameMode::quick->availableWickets.at(0), wickets);
  EXPECT_TRUE(QxAppConfig::GetModeAccessibility("Quick"));
  EXPECT_FALSE(QxAppConfig::GetModeAccessibilityWithoutLogin("Quick"));
  EXPECT_TRUE(QxAppConfig::GetModeAccessibility("Bags"));
}

TEST_F(Services, ALateConfigurationCountsForTheNextRun) {
  answer("1.0/Configapp", R"({"qxAppConfig":{"syncTime":77}})");
  server::setAnswering(false);
  begin();
  runFrames(5 * 60);
  server::setAnswering(true);
  ASSERT_TRUE(runUntil([] { return QxAppConfig::instance->appConfigLoaded; }, 60));
  EXPECT_EQ(QxAppConfig::config->syncTime, 300);
  begin();
  EXPECT_EQ(QxAppConfig::config->syncTime, 77);
}

TEST_F(Services, TheClockFollowsTheServerAndTheBackground) {
  answer("1.0/Gettime", R"({"serverTime":"7-3-2025 9:5:1 AM"})");
  begin();
  ASSERT_TRUE(runUntil([] { return QXTimer::instance->hasServerTime(); }, 60));
  const auto at = [](int minute) {
    return engine::dates::ticks({.year = 2025, .month = 3, .day = 7, .hour = 9, .minute = minute, .second = 1});
  };
  EXPECT_EQ(QXTimer::instance->GetCurrentServerTime(), at(5));
  runFrames(62 * 60);
  EXPECT_EQ(QXTimer::instance->GetCurrentServerTime(), at(6));
  engine::pauseApp(true);
  engine::time::passWithoutFrames(600);
  engine::pauseApp(false);
  EXPECT_EQ(QXTimer::instance->GetCurrentServerTime(), at(16));
  answer("1.0/Gettime", "nonsense");
  QXTimer::instance->GetTimeAPiCall(true);
  runFrames(10);
  EXPECT_EQ(QXTimer::instance->GetCurrentServerTime(), at(16));

  // Whoever sets the device's clock while the game is away makes it ask the server again.
  runFrames(421 * 60);
  answer("1.0/Gettime", R"({"serverTime":"7-3-2025 8:0:1 PM"})");
  engine::pauseApp(true);
  engine::time::setUtcTicks(engine::time::utcTicks() + 7200 * engine::dates::kTicksPerSecond);
  engine::pauseApp(false);
  runFrames(10);
  EXPECT_EQ(QXTimer::instance->GetCurrentServerTime(),
            engine::dates::ticks({.year = 2025, .month = 3, .day = 7, .hour = 20, .minute = 0, .second = 1}));
}

TEST_F(Services, TheFirstDialogWinsAndClosesBeforeItActs) {
  begin();
  auto& dialog = ModalPanel::Instance();
  std::string order;
  EXPECT_TRUE(dialog.Alert("first", [&] {
    order += "1";
    dialog.Choice("second", [&] { order += "yes"; }, [&] { order += "no"; });
  }));
  EXPECT_FALSE(dialog.Alert("lost"));
  press("OKAY");
  ASSERT_TRUE(button("NO"));
  engine::input::pressBack();
  runFrames(1);
  EXPECT_EQ(order, "1no");
  EXPECT_FALSE(dialog.isShowing());

  EXPECT_TRUE(dialog.Toast("title", "stays", [&] { order += "!"; }));
  press("OKAY");
  engine::input::pressBack();
  runFrames(1);
  EXPECT_TRUE(dialog.isShowing());
  dialog.ForcedUpdatePopup(false, "update", "now", {}, "UPDATE");
  press("UPDATE");
  EXPECT_TRUE(dialog.isShowing());
  dialog.ClosePanel();
}

TEST_F(Services, OfflineThreeRetriesAreOffered) {
  begin();
  engine::device::setNetwork(engine::device::Network::down);
  int left = 0;
  int asked = 0;
  std::function<void()> request = [&] {
    NoInternetHandler::NoInternetHandlerChoice([&] { ++asked; }, request, [&] { ++left; }, "title", "message");
  };
  request();
  for (int i = 0; i < 3; ++i) {
    press("RETRY");
    runFrames(70);
  }
  press("OK");
  EXPECT_EQ(left, 1);
  EXPECT_EQ(asked, 0);
  engine::device::setNetwork(engine::device::Network::up);
  request();
  EXPECT_EQ(asked, 1);
  EXPECT_TRUE(PvpLoadingScreen::IsVisible());
}

TEST_F(Services, AToastThatWasHiddenDoesNotCutTheNextOneShort) {
  begin();
  auto& toast = *NotificationMessage::nm;
  toast.ComeAndShow("one");
  runFrames(150);
  toast.HandleVisibilityOnPause(false);
  toast.HandleVisibilityOnPause(true);
  toast.ComeAndShow("two");
  runFrames(60);
  EXPECT_TRUE(toast.isShowing());
  runFrames(130);
  EXPECT_FALSE(toast.isShowing());
}

TEST_F(Services, ARatingIsThankedForAndReported) {
  begin();
  engine::files::remove(engine::files::dataFolder() / "analytics.jsonl");
  engine::Object& prompt = engine::build("rating_prompt", engine::currentScene().root());
  const auto press = [&](const char* name) { dynamic_cast<engine::ui::Button&>(prompt.need(name)).press(); };
  press("rate");  // without a star
  EXPECT_FALSE(NotificationMessage::nm->isShowing());
  press("star");
  press("rate");
  EXPECT_TRUE(NotificationMessage::nm->isShowing());
  const std::string events = *engine::files::read(engine::files::dataFolder() / "analytics.jsonl");
  EXPECT_NE(events.find(R"("Action":"Rate","match_id":"","Rating":"1"})"), std::string::npos) << events;
}

TEST_F(Services, AnEventNeverFailsForItsCaller) {
  begin();
  engine::files::remove(engine::files::dataFolder() / "analytics.jsonl");
  AnalyticsEventSystem::MatchStart("Quick");  // there is no match
  AnalyticsEventSystem::TDHomescreen("Quick");
  AnalyticsEventSystem::TDHomescreen("Settings");
  const std::string events = *engine::files::read(engine::files::dataFolder() / "analytics.jsonl");
  EXPECT_EQ(events.find("Match_start"), std::string::npos);
  EXPECT_NE(events.find(R"({"app_version":"3.49","action":"Quick","Is_First_Time":"True","user_type":"guest",)"
                        R"("user_connection":"Online"})"),
            std::string::npos);
  EXPECT_NE(events.find(R"("action":"Settings","user_type")"), std::string::npos);
}

}  // namespace
