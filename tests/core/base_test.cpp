#include <gtest/gtest.h>

#include "core/config/core_config.hpp"
#include "core/config/qx_app_config.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/debugging/testing_manager.hpp"
#include "core/m_sorted_list.hpp"
#include "core/my_binary.hpp"
#include "core/my_crypto.hpp"
#include "core/my_math.hpp"
#include "core/player/user_preferences.hpp"
#include "core/player/user_profile.hpp"
#include "core/singleton.hpp"
#include "economy/payments/my_security.hpp"
#include "economy/prices/economy_data.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/scene.hpp"

using namespace Kova::Core::Common;

namespace {

TEST(MyCrypto, WritesWhatTheServersExpect) {
  const std::string text = "सचिन 200*";
  EXPECT_EQ(MyCrypto::Encrypt(text, 7), "/heI9WZZ0XslKjVSsz4gz6dHgdnveslGZ3L+sQytZZ8=");
  EXPECT_EQ(CryptoLib::Encrypt(text), "18Gyz+H1SDTQXrP7ibIgcCXnrEW4ifcsfuJS4ONCnt4=");
  EXPECT_EQ(MyCrypto::Decrypt(MyCrypto::Encrypt(text)), text);
  EXPECT_THROW(MyCrypto::Decrypt("no Base64"), std::invalid_argument);
  EXPECT_THROW(MyCrypto::Decrypt(CryptoLib::Encrypt(text)), std::runtime_error);
}

TEST(MySecurity, AnEditedPriceFails) {
  const auto data = engine::json::read<EconomyData>(R"({"version":"1.10","baseMatchCoinValue":5,"baseTicketValue":1,
    "maxTicketSlot":9,"exponentialMatchMultiplier":{"b":{"coinMultiplier":{"baseMultiplier":0.25}},
    "a":{"coinMultiplier":{"baseMultiplier":12345678}}},"stadiumData":{"s":{"payPerUse":{"Coins":{"usagePrice":[30,40]}}}},
    "storeItems":{"x":[{"payToBuy":{"Coins":{"price":7,"value":8}}}]}})");
  ASSERT_TRUE(data);
  const std::string checksum = MyCrypto::Encrypt(
      "1.105190.251.234568E+073078"
      "now");
  EXPECT_TRUE(MySecurity::Verify(*data, checksum, "now"));
  EXPECT_FALSE(MySecurity::Verify(*data, checksum + " ", "now"));
  EconomyData edited = *data;
  edited.storeItems["x"][0].payToBuy["Coins"].price = 1;
  EXPECT_FALSE(MySecurity::Verify(edited, checksum, "now"));
}

TEST(MyBinary, AForeignOrDamagedFileIsAbsent) {
  const auto path = engine::files::dataFolder() / "record.kova";
  ASSERT_TRUE(MyBinary::Save(path, "wallet", Wallet(300, 4)));
  ASSERT_TRUE(MyBinary::Save(path, "wallet", Wallet(3, 4)));
  EXPECT_EQ(MyBinary::Load<Wallet>(path, "wallet"), Wallet(3, 4));
  EXPECT_FALSE(MyBinary::Load<Wallet>(path, "wall"));

  const auto damage = [](const std::filesystem::path& file) {
    engine::files::write(file, *engine::files::read(file) + " ");
  };
  damage(path);
  EXPECT_EQ(MyBinary::Load<Wallet>(path, "wallet"), Wallet(3, 4)) << "there is a copy";
  EXPECT_TRUE(engine::files::exists(path.string() + ".damaged1"));
  engine::files::remove(path);
  EXPECT_EQ(MyBinary::Load<Wallet>(path, "wallet"), Wallet(3, 4));
  damage(path);
  damage(path.string() + ".copy");
  EXPECT_FALSE(MyBinary::Load<Wallet>(path, "wallet"));
  EXPECT_FALSE(MyBinary::Load<Wallet>(path / "missing", "wallet"));
  EXPECT_FALSE(MyBinary::Save(engine::files::dataFolder() / "missing" / "a", "wallet", Wallet()));
}

TEST(MyBinary, TheOldFileSurvivesAFailedSave) {
  const auto path = engine::files::dataFolder() / "kept.kova";
  ASSERT_TRUE(MyBinary::Save(path, "asset", UserAssets{.id = "old"}));
  EXPECT_FALSE(MyBinary::Save(path, "asset", UserAssets{.id = std::string(16 << 20, 'a')}));
  std::filesystem::create_directory(path.string() + ".new");  // keeps the file from being written
  EXPECT_FALSE(MyBinary::Save(path, "asset", UserAssets{.id = "new"}));
  EXPECT_EQ(MyBinary::Load<UserAssets>(path, "asset").value().id, "old");
}

TEST(MyDebug, PrintsOnlyForDevelopers) {
  std::vector<std::string> lines;
  engine::onLog = [&](engine::LogLevel, std::string_view line) { lines.emplace_back(line); };
  MyDebug::_log("silent");
  MyDebug::log("loud");
  TestingManager::setLoggingEnable(true);
  MyDebug::_log("a", 0.1f);
  MyDebug::LogColor("x", 5, "yellow");
  MyDebug::LogTournament("draw", "green");
  TestingManager::setLoggingEnable(false);
  EXPECT_EQ(lines, (std::vector<std::string>{"loud", "a0.1", "<color=yellow><b> x5</b></color>",
                                             "<color=green><b> TRMT :: draw</b></color>"}));
}

TEST(UserPreferences, RepairsAndDefaults) {
  CoreConfig::get().defaultControls = 9;
  EXPECT_EQ(UserPreferences::p->GetControlsInUse(), ControlType::JOYSTICK_MASTER);
  engine::preferences::set("controlsInUseV2", 6);
  EXPECT_EQ(UserPreferences::p->GetControlsInUse(), ControlType::CLASSIC);
  EXPECT_TRUE(UserPreferences::p->IsReplayActive());
  UserPreferences::p->setVisualQuality(5);
  EXPECT_TRUE(UserPreferences::p->isRealShadowSupported());
  CoreConfig::get().enableShadowForHighSetting = false;
  EXPECT_FALSE(UserPreferences::p->isRealShadowSupported());
  engine::preferences::set("First_Mathc_End", 0);
  UserPreferences::p->prepare();
  EXPECT_EQ(engine::preferences::getInt("keepItEasyForFirstMatch"), 3);
}

TEST(MyMath, WorkedExamples) {
  const auto roots = MyMath::SolveQuadratic(1, -3, 2).roots;
  EXPECT_EQ(roots[0].realValue, 2);
  EXPECT_EQ(roots[1].realValue, 1);
  float root = 1;
  EXPECT_FALSE(MyMath::SolveQuadratic(1, 2, 1).TryGetRealPositiveRoot(root));
  EXPECT_FLOAT_EQ(MyMath::customEasing(0, 10, 0.5f, {0, 0.5f, 0.8f, 1}), 6.5f);
  EXPECT_EQ(MyMath::customEasing(0, 10, 1, {0, 0.5f, 0.8f, 1}), 10);
  int index = 0;
  EXPECT_EQ(MyMath::clampToArrayPoints(5, {1, 3, 7, 9}, index), 7);
  EXPECT_EQ(index, 2);
  EXPECT_EQ(MyMath::trimName("Bartholomew", 3), "Bar..");
  EXPECT_EQ(MyMath::getLineCircleIntersectionPoint(0, 0, 5, {0, 9, 0}, {10, 9, 0}), engine::vec3(5, 0, 0));
  EXPECT_EQ(ExtensionUtility::ToKMB(-1500), "-1.5K");
  EXPECT_EQ(ExtensionUtility::ToKMB(2500000), "2.5M");
  MSortedList<char> list(3);
  list.Add(2, 'A');
  list.Add(5, 'B');
  list.Add(2, 'C');
  list.Add(9, 'D');
  EXPECT_EQ((std::string{list.getObject(0), list.getObject(1), list.getObject(2)}), "BCA");
}

TEST(Singleton, IsFoundOnceItIsThereAndForgottenWithIt) {
  struct Cleaner : Singleton<Cleaner> {};
  EXPECT_EQ(Cleaner::instance(), nullptr);
  const engine::Ref<Cleaner> cleaner = engine::currentScene().root().add<Cleaner>();
  EXPECT_EQ(Cleaner::instance(), cleaner.get());
  cleaner->destroy();
  engine::runFrame();
  EXPECT_EQ(Cleaner::instance(), nullptr);
  EXPECT_TRUE(ObjectExtensions::IsNull(cleaner));
}

TEST(UserProfile, PurseStaysWithinItsBounds) {
  UserProfile profile;
  profile.ticketSlots = 10;
  profile.SetWallet({INT32_MAX, 8});
  EXPECT_EQ(profile.UpdateWallet({5, 5}, true), Wallet(INT32_MAX, 10));
  profile.SetWallet({0, 2});
  EXPECT_EQ(profile.UpdateWallet({0, 5}, false).tickets, -3);
  profile.SetWallet({0, 2});
  EXPECT_EQ(profile.UpdateWallet({0, 5}, {0, 0}).tickets, 0);
}

TEST(UserProfile, IsStoredInOrderAndWithoutItsOneTimeCode) {
  UserProfile profile;
  profile.timestamp = 1700000000;
  profile.googleAccessToken = "secret";
  profile.unlockedItems = {{ItemType::stadiumData, "std_qen", 1, Currency::Coins},
                           {ItemType::bonus, "b", 2, Currency::IAP}};
  profile.UpdateProfile();
  EXPECT_EQ(engine::preferences::getText("Orphan_GP"),
            R"({"userId":"Orphan_GP","emailId":null,"name":null,"userType":null,"googleId":"Orphan_GP",)"
            R"("googleAccessToken":null,"teamSkillPoints":0,"stars":0,"ticketSlots":0,)"
            R"("wallet":{"coins":0,"tickets":0,"IsCoinRewarded":false,"IsTicketRewarded":false},"accessToken":null,)"
            R"("lastSyncId":"undefined_123456","timestamp":1700000000.0,"checksum":"",)"
            R"("unlockedItems":[{"type":2,"id":"std_qen","usageLeft":1,"unlockMedium":1},)"
            R"({"type":6,"id":"b","usageLeft":2,"unlockMedium":3}],)"
            R"("Tickets":0,"Coins":0,"Slots":0,"GetTeamSkillPoints":0,"GetStatus":3,"IsOrphanUser":true})");
  UserProfieExtension::Reset(profile);
  ASSERT_EQ(profile.unlockedItems.size(), 1u);
  EXPECT_TRUE(MySecurity::Verify(profile, profile.checksum));
  profile.wallet.coins = 5;
  EXPECT_FALSE(MySecurity::Verify(profile, profile.checksum));
}

}  // namespace
