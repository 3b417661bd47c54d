#include <filesystem>

#include "devtools/finger.hpp"
#include "game.hpp"
#include "texts.hpp"

namespace {

namespace files = engine::files;

/// A developer who uses the card builder, which works on files.
struct CardBuilder : Game, Finger {
  const std::string cardFile = (files::dataFolder() / "Orphan_GP_allcards.txt").string();

  CardBuilder() { open(); }
  static bool open() {
    engine::openScene("devtools");
    engine::runFrames(30);
    return press("Cards on files");
  }
  static bool reopen() { return restartGame() && open(); }

  static engine::Object& builder() { return engine::currentScene().root().need("cardBuilder"); }
  static std::vector<engine::Object*> tiles() { return builder().need("rowParent").children(); }
  static std::string names(std::string_view list) {
    std::string all;
    for (const auto* text : widgetsBelow<engine::ui::Text>(builder().need(list)))
      if (text->name == "playerName" && text->isActive()) all += text->text + " ";
    return all;
  }
  static bool pressCardOf(std::string_view name) {
    for (const Button* button : openButtons())
      if (button->name == "cardTile" && textOf("playerName", *button) == name) return tap(*button), true;
    return false;
  }
  /// Upgrades a card. Returns what its details show afterwards: the figures, and what the next level adds to each.
  static std::string upgrade(std::string_view name) {
    if (!pressCardOf(name) || !press("upgradeButton") || dialog() != "Your new team has been Saved") return "refused";
    press("OKAY");
    std::string figures = textOf("playerLevel", builder().need("details"));
    for (const auto* text : widgetsBelow<engine::ui::Text>(builder().need("details")))
      if ((text->name == "figure" || text->name == "gain") && text->isActive()) figures += " " + text->text;
    press("close");
    return figures;
  }
  static bool buildEleven() {
    for (const char* button : {"Batsmen", "Add", "Add", "Add", "Add", "Bowlers", "Add", "Add", "Add", "All-round",
                               "Add", "Add", "Add", "Wicketkeepers", "Add"})
      if (!press(button)) return false;
    return true;
  }
};

}  // namespace

TEST_F(CardBuilder, ThreeStartsWithAnUpgradeInEachKeepEveryCardOnceWithItsOwnFigures) {
  const std::string before = names("rowParent");
  EXPECT_EQ(upgrade("Salvi"), "LEVEL 2 100 +8 98 +2 38 +6 95 +10");
  ASSERT_TRUE(reopen());
  EXPECT_EQ(upgrade("Threlfall"), "LEVEL 2 98 +8 96 +2 31 +6 124 +10");
  ASSERT_TRUE(reopen());
  EXPECT_EQ(upgrade("Threlfall"), "LEVEL 3 106 +15 98 +4 37 +14 134 +14");
  EXPECT_EQ(upgrade("Threlfall"), "refused") << "he has no copies left";
  ASSERT_TRUE(press("close") && reopen());
  EXPECT_EQ(names("rowParent"), before);
  EXPECT_EQ(tiles().size(), 24u);
  ASSERT_TRUE(pressCardOf("Salvi"));
  EXPECT_EQ(textOf("figure", builder().need("details")), "100");
}

TEST_F(CardBuilder, AnElevenIsBuiltOrderedLedAndReadBackWithTheLevelsOfThatDay) {
  ASSERT_TRUE(buildEleven());
  EXPECT_FALSE(press("Add")) << "there is one keeper";
  const auto places = builder().need("playingXiPanel").children();
  const auto tapPlace = [&](std::size_t i) { tap(dynamic_cast<Button&>(*places.at(i))); };
  tapPlace(0);
  tapPlace(10);
  ASSERT_TRUE(press("Swap"));
  tapPlace(0);
  ASSERT_TRUE(press("Captain"));
  const std::string eleven = names("playingXiPanel");
  EXPECT_TRUE(eleven.starts_with("Nagpal ") && eleven.ends_with("Salvi ")) << eleven;
  EXPECT_EQ(names("mainPanel"), eleven);
  ASSERT_TRUE(press("Save") && press("OKAY"));
  EXPECT_FALSE(builder().isShown());

  ASSERT_TRUE(reopen());
  EXPECT_NE(upgrade("Salvi"), "refused");
  ASSERT_TRUE(reopen());
  EXPECT_EQ(names("playingXiPanel"), eleven);
  const auto& read = builder().need("playingXiPanel").children();
  EXPECT_TRUE(read.front()->need("captainImage").isActive());
  EXPECT_EQ(textOf("playerLevel", *read.back()), "L1");
}

TEST_F(CardBuilder, AManOfAClubHasTheCardOfHisCountryWithHisOwnFace) {
  const auto& picture = dynamic_cast<engine::ui::Image&>(tiles().front()->need("playerImage"));
  EXPECT_TRUE(picture.sprite.name().starts_with("PvP/Cards/gold/IND#BATSMAN face=dark")) << picture.sprite.name();
}

TEST_F(CardBuilder, DamagedRecordsAreLeftOutAndTheirFileIsSetAside) {
  const std::string damaged =
      "ind_salvi&Batsman&IND&1&gold&80&5&20&120&10~eng_threlfall&Batsman&ENG&one&gold&80&5&20&120&3~"
      "eng_eckersley&Bowler&ENG&5&Gold&1&2&3&4&5~ind_salvi&Batsman&IND&2&gold&1&1&1&1&1~ind_nagpal&Wk~"
      "afg_popal&Bowler&AFG&1&gold&2147483647&5&20&120&10~\n";
  ASSERT_TRUE(files::write(cardFile, damaged));
  ASSERT_TRUE(reopen());
  EXPECT_EQ(names("rowParent"), "Salvi Eckersley ");
  EXPECT_EQ(names("playingXiPanel"), "Salvi Eckersley ") << "who has two cards need not choose";
  EXPECT_EQ(upgrade("Salvi"), "LEVEL 2 83 +8 6 +2 24 +6 128 +10");
  EXPECT_EQ(files::read(cardFile),
            "ind_salvi&Batsman&IND&2&gold&83&6&24&128&0~eng_eckersley&Bowler&ENG&5&silver&1&2&3&4&5~\n");
  EXPECT_EQ(files::read(cardFile + ".damaged1"), damaged);
}

TEST_F(CardBuilder, AWriteThatFailsSaysSoAndLosesNothing) {
  const std::filesystem::path beside = cardFile + ".new";
  std::filesystem::create_directories(beside / "in the way");
  ASSERT_TRUE(buildEleven() && press("Save"));
  EXPECT_EQ(textOf("title", ModalPanel::Instance().object), "CHANGES NOT SAVED");
  std::filesystem::remove_all(beside);
  ASSERT_TRUE(press("OKAY") && press("Save"));
  EXPECT_EQ(textOf("title", ModalPanel::Instance().object), "CHANGES SAVED");
}
