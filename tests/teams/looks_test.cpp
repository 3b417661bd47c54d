#include <gtest/gtest.h>

#include "game.hpp"
#include "teams/look/model_customization_handler.hpp"
#include "teams/look/model_customization_handler_extension.hpp"
#include "teams/stored_file.hpp"

using namespace ModelCustomizationHandlerExtension;

namespace {

TEST(Looks, AreReadFromTheirTextAndWrittenBack) {
  const auto look = Convert2ModelLookConfig("M_01,T_a,XX,FF0000,00FF0080,t,T,ignored");
  EXPECT_EQ(look, (ModelLookConfig{"M_01", "T_a", "XX", "FF0000", "00FF0080", true, true, false}));
  EXPECT_EQ(Convert2ModelLookConfig(ToStringHash(look)), look);
  for (const char* nothing : {"", "#N/A", "a,b,c,d,e,T"})
    EXPECT_EQ(ToStringHash(Convert2ModelLookConfig(nothing)), "XX,XX,XX,XX,XX,F,F,F") << nothing;
  EXPECT_FALSE(Convert2ModelLookConfig("M,T,S,C,C,True,1").enableMesh);
}

TEST(Looks, NeverLeadOutOfTheirFolders) {
  const auto look = Convert2ModelLookConfig("../secret,a/b,c\\d,XX,XX,F,T");
  EXPECT_EQ(look.meshName, "XX");
  EXPECT_EQ(look.mainTexName, "XX");
  EXPECT_EQ(look.secondTexName, "XX");

  // A look that was made without the reader is checked, too.
  ModelLookConfig record{.meshName = "M_../../bat", .mainTexName = "../IND", .enableMesh = true};
  const auto mesh = std::make_shared<engine::Mesh>();
  EXPECT_EQ(SetMeshFromConfig(mesh, ModelKeyNames::Face, record, ModelLOD::_L0), mesh);
  const auto kit = std::make_shared<engine::Material>("kit");
  kit->set("_BaseMap", std::make_shared<engine::Texture>("plain", 1, 1));
  EXPECT_EQ(SetMaterialFromConfig(kit, ModelKeyNames::Jersey, record, ModelLOD::_L0, false)->texture("_BaseMap"),
            kit->texture("_BaseMap"));
}

TEST(Looks, KnowTheirColours) {
  const engine::Color white(1);
  EXPECT_EQ(GetColor("00ff00"), engine::Color(0, 1, 0, 1));
  EXPECT_NEAR(GetColor("FF000080").a, 0.50196f, 1e-5f);
  for (const char* none : {"XX", "", "1234567", "GG0000", "-10000"}) EXPECT_EQ(GetColor(none), white) << none;
  EXPECT_EQ(GetHexColorString(1, 0.5f, 0, 1), "FF8000FF");
}

TEST(Looks, ApplyOnlyWhatTheyName) {
  const auto worn = std::make_shared<engine::Material>("worn");
  worn->set("_BaseColor", engine::Color(0, 0, 1, 1));
  auto hidden = Convert2ModelLookConfig("XX,XX,XX,FF0000,XX,T,F");
  auto dressed = SetMaterialFromConfig(worn, ModelKeyNames::Props, hidden, ModelLOD::_L0, false);
  EXPECT_EQ(dressed->value("_BaseColor"), engine::Color(0, 0, 1, 1));
  EXPECT_EQ(dressed->value("_DecalColor"), engine::Color(0, 5, 0, 1));

  auto skin = Convert2ModelLookConfig("XX,XX,XX,FF0000,XX,T,T");
  dressed = SetMaterialFromConfig(worn, ModelKeyNames::Body, skin, ModelLOD::_L0, false);
  EXPECT_EQ(dressed->value("_BaseColor"), engine::Color(1, 0, 0, 1));
  EXPECT_EQ(dressed->number("_ShowDecal"), 0);
  EXPECT_TRUE(skin.isNormalEnabled);
  EXPECT_EQ(worn->value("_BaseColor"), engine::Color(0, 0, 1, 1));
}

TEST(Looks, ChooseAShirtOnlyWhileTheMeshesAreLoaded) {
  GameServices::ensure();
  const auto worn = std::make_shared<engine::Mesh>();
  const auto shirt = [&] {
    return SetMeshFromConfig(worn, ModelKeyNames::Tshirt, Convert2ModelLookConfig("M_07,,,,,F,T"), ModelLOD::_L1);
  };
  ModelCustomizationHandler::instance->DestroyPlayersDataOnLoad();
  EXPECT_EQ(shirt(), worn);
  ModelCustomizationHandler::instance->LoadPlayersDataOnLoad();
  EXPECT_EQ(shirt(), engine::findMesh("shirts/M_07_L1"));
}

TEST(Looks, ThatAreStoredOutliveARestartAndTheNextSave) {
  const StoredFile file("looks.json");
  const auto storeAfterRestart = [&](const char* player, const char* part, const char* look) {
    restartGame();
    auto& handler = *ModelCustomizationHandler::instance;
    handler.filepath = file.path;
    handler.FetchAndUpdateCustomPlayers();
    handler.UpdateConfig(part, player, "IND", Convert2ModelLookConfig(look));
    return handler.SavePlayerData(player);
  };
  ASSERT_TRUE(storeAfterRestart("handa", "tshirt", "M_05,XX,XX,XX,XX,F,T"));
  ASSERT_TRUE(storeAfterRestart("seth", "cap", "M_02,XX,XX,XX,XX,F,T"));
  ASSERT_TRUE(storeAfterRestart("handa", "cap", "M_01,XX,XX,XX,XX,F,T"));
  const auto& looks = ModelCustomizationHandler::instance->mcd.playerLooksconfigs;
  ASSERT_EQ(looks.size(), 2u);
  EXPECT_EQ(looks[0].tshirt, "M_05,XX,XX,XX,XX,F,T,F");
  EXPECT_EQ(looks[0].cap, "M_01,XX,XX,XX,XX,F,T,F");
  EXPECT_EQ(looks[1].beard, Kova::Core::Common::PlayerLook::DEF);
}

}  // namespace
