#include <gtest/gtest.h>

#include <filesystem>

#include "auction/entry/auction_bundle_handler.hpp"
#include "cards/energy_system_handler.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/dialogs/notification_message.hpp"
#include "core/services.hpp"
#include "core/timers/one_shot_timer.hpp"
#include "core/timers/qx_timer_original.hpp"
#include "engine/dates.hpp"
#include "engine/files.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/services_device.hpp"
#include "engine/services_packs.hpp"
#include "engine/time.hpp"
#include "presentation/ground/stadium_asset_bundles_handling.hpp"
#include "presentation/ground/stadium_item.hpp"
#include "shell/widgets/timer_ui.hpp"

namespace {

void passInBackground(int seconds) {
  engine::pauseApp(true);
  engine::time::passWithoutFrames(seconds);
  engine::pauseApp(false);
}

TEST(Timers, ARepeatingOneCatchesUpWithWhatItMissed) {
  auto& timer = (new engine::Object("timer", &engine::currentScene().root()))->add<QXTimerOriginal>();
  int alarms = 0;
  timer.alarm.join(timer, [&](bool whileAway) { alarms += whileAway ? 1 : 1000; });
  timer.passedTime = 20;
  passInBackground(150);
  EXPECT_EQ(alarms, 2);
  EXPECT_EQ(timer.timeRemaining(), 10);
  timer.passedTime = 0;
  passInBackground(7000);
  EXPECT_EQ(alarms, 102);
  EXPECT_EQ(timer.timeRemaining(), 20);
  timer.object.destroy();
}

TEST(Timers, AOneShotTimerEndsOnceAndOutlivesAPause) {
  auto& manager = engine::currentScene().root().add<OneShotTimerManager>();
  const auto timer = manager.getNewTimer("energy", 3, true);
  int alarms = 0;
  timer->alarm->join(manager, [&](bool) { ++alarms; });
  manager.UpdateWith(2);
  passInBackground(100);
  EXPECT_EQ(manager.getTimer("energy"), timer);
  EXPECT_EQ(alarms, 0);
  manager.UpdateWith(1);
  manager.UpdateWith(1);
  EXPECT_EQ(alarms, 1);
  EXPECT_FALSE(manager.getTimer("energy"));
}

TEST(Timers, TheEnergyTimerNeverShowsNoMinutesAndGrantsAPointAtItsEnd) {
  auto& screen = engine::buildFrom(R"(<screen component="TimerUI"><text id="hours"/><text id="hours"/>
                                      <text id="minutes"/><text id="minutes"/></screen>)",
                                   engine::currentScene().root());
  const auto shown = [&](int seconds) {
    screen.component<TimerUI>().refreshBreakTimeUI(seconds * engine::dates::kTicksPerSecond, true);
    std::string digits;
    for (engine::Object* digit : screen.children()) digits += dynamic_cast<engine::ui::Text&>(*digit).text;
    return digits;
  };
  EnergySystemHandler& energy = *EnergySystemHandler::instance;
  energy.energySystem.availableEnergy = 4;
  EXPECT_EQ(shown(3 * 3600 + 14 * 60), "0314");
  EXPECT_EQ(shown(45), "0001");
  shown(0);
  EXPECT_EQ(engine::preferences::getInt("EnergyLeft"), 5);
  EXPECT_FALSE(energy.runTime);
}

/// A stadium and the auction can be downloaded. Neither is on the device yet.
struct PackDownloads : Services {
  PackDownloads() {
    const auto source = engine::files::dataFolder() / "offered";
    for (const std::string pack : {"std_new", "auction_v5"}) {
      std::filesystem::create_directories(source / pack / "templates");
      engine::files::write(source / pack / "templates" / (pack + ".xml"), "<object/>");
    }
    engine::setPackSource(source);
    begin();
  }
};

TEST_F(PackDownloads, OnMobileDataANoWaitsForWifi) {
  auto& auction = *AuctionBundleHandler::instance;
  engine::device::setNetwork(engine::device::Network::mobile);
  auction.DownLoadBundle();
  press("WAIT");
  engine::runFrames(60);
  EXPECT_TRUE(auction.IsDownloadInprogress);
  EXPECT_EQ(told(), "");
  engine::device::setNetwork(engine::device::Network::up);
  engine::runFrames(5);
  EXPECT_TRUE(auction.bundleLoaded);
  EXPECT_EQ(told(), "The auction is ready to use");
}

TEST_F(PackDownloads, ACancelledOneEndsQuietlyAndCanBeBegunAgain) {
  auto& auction = *AuctionBundleHandler::instance;
  auction.DownLoadBundle();
  auction.CancelRequest();
  engine::runFrames(5);
  EXPECT_EQ(told(), "");
  EXPECT_FALSE(auction.bundleLoaded);
  engine::device::setNetwork(engine::device::Network::mobile);
  auction.DownLoadBundle();
  press("DOWNLOAD");
  engine::runFrames(5);
  EXPECT_TRUE(auction.bundleLoaded);
}

TEST_F(PackDownloads, ADownloadDrivesItsTileAndTheStadiumIsThere) {
  auto& packs = *StadiumAssetBundlesHandling::instance;
  EXPECT_EQ(packs.GetStadiumForGame("std_new"), StadiumInfo::kQuenholt);
  EXPECT_EQ(packs.GetStadiumForGame("std_eden"), StadiumInfo::kSoldra);

  auto& tile = engine::currentScene().root().add<StadiumItem>();
  tile.info = std::make_shared<StadiumInfo>();
  tile.info->id = tile.info->displayName = tile.info->bundleUrl = "std_new";
  packs.loadAssetBundles(tile);
  EXPECT_TRUE(tile.info->isDownloadInProgress);
  ASSERT_TRUE(engine::runUntil([&] { return tile.info->isStadiumAssetAssigned; }, 60));
  EXPECT_TRUE(NotificationMessage::nm->isShowing());
  EXPECT_TRUE(packs.isBundleAvailableInCache("std_new"));
  EXPECT_EQ(packs.GetStadiumForGame("std_new"), "std_new");

  tile.info = std::make_shared<StadiumInfo>();
  tile.info->id = tile.info->bundleUrl = "std_missing";
  packs.loadAssetBundles(tile);
  engine::runFrames(2);
  EXPECT_TRUE(ModalPanel::Instance().isShowing());
  EXPECT_FALSE(tile.info->isDownloadInProgress);
}

}  // namespace
