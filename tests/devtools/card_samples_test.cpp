#include "devtools/finger.hpp"
#include "game.hpp"
#include "texts.hpp"

namespace {

struct CardSamples : Game, Finger {};

}  // namespace

TEST_F(CardSamples, ShowHowAMatchEndsAndWhatABagBrings) {
  engine::openScene("devtools");
  engine::runFrames(30);
  ASSERT_TRUE(press("Answers of a card server"));
  const engine::Object& root = engine::currentScene().root();
  const struct {
    const char *answer, *view, *stars;
  } matches[]{{"Match won", "winUI", "2"}, {"Match lost", "lostUI", "-1"}, {"Match tied", "tieUI", "0"}};
  for (const auto& match : matches) {
    ASSERT_TRUE(press(match.answer)) << match.answer;
    EXPECT_TRUE(root.need(match.view).isActive()) << match.answer;
    EXPECT_EQ(textOf("Txt_Stars"), match.stars);
    ASSERT_TRUE(press("close"));
    engine::runFrames(2);
  }
  ASSERT_TRUE(press("Bag bought"));
  EXPECT_EQ(root.need("lineLessThen5").childCount(), 4);
  ASSERT_TRUE(press("next") && press("Leagues"));
}
