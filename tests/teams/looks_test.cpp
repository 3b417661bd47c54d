#include <gtest/gtest.h>

#include "teams/model_customization_handler_extension.hpp"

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

}  // namespace
