#include <gtest/gtest.h>

#include <filesystem>

#include "core/core_services.hpp"
#include "core/countdown_timers.hpp"
#include "core/stadium_asset_bundles_handling.hpp"
#include "engine/files.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"
#include "engine/services_packs.hpp"
#include "engine/time.hpp"
#include "presentation/stadium_item.hpp"
#include "shell/modal_panel.hpp"
#include "shell/notification_message.hpp"

namespace {

void passInBackground(int seconds) {
  engine::pauseApp(true);
  engine::time::passWithoutFrames(seconds);
  engine::pauseApp(false);
}

TEST(Timers, ARepeatingOneCatchesUpWithWhatItMissed) {
  engine::preferences::removeAll();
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
  engine::preferences::removeAll();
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

TEST(StadiumPacks, ADownloadDrivesItsTileAndTheStadiumIsThere) {
  engine::preferences::removeAll();
  const auto source = engine::files::dataFolder() / "stadiums";
  std::filesystem::create_directories(source / "std_new" / "templates");
  engine::files::write(source / "std_new" / "templates" / "std_new.xml", "<object/>");
  engine::setPackSource(source);
  CoreServices::ensure();
  engine::runFrames(1);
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
  engine::setPackSource({});
  CoreServices::instance->object.destroy();
  engine::runFrames(1);
}

}  // namespace
