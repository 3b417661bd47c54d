#include <gtest/gtest.h>

#include "core/user_preferences.hpp"
#include "devtools/finger.hpp"
#include "engine/preferences.hpp"
#include "engine/random.hpp"
#include "engine/time.hpp"
#include "game.hpp"
#include "hud/match_summary.hpp"
#include "match/difficulty.hpp"
#include "match/match.hpp"
#include "multiplayer/bot/mp_player_bot.hpp"
#include "multiplayer/mp_manager.hpp"
#include "texts.hpp"

namespace {

using Kova::Multiplayer::MpManager;
using Kova::Multiplayer::MPPlayerBot;

TEST_F(Game, ABotPlaysAsWellAsTheLastRealtimeResultsAsk) {
  EXPECT_EQ(MPPlayerBot::GetBotDifficultyLevel().text, "EASY");
  for (const auto& [history, level] : std::vector<std::pair<std::string, std::string>>{{"-1,-1,-1,EMPTY", "MEDIUM"},
                                                                                       {"1,1,1,1,EMPTY", "HARD"},
                                                                                       {"1,-1,1,1,-1", "MEDIUM"},
                                                                                       {"-1,1,-1,1,-1", "EASY"}}) {
    engine::preferences::set(GamePlayerPrefs::MPMatchResultHistory, history);
    EXPECT_EQ(MPPlayerBot::GetBotDifficultyLevel().text, level) << history;
  }
}

/// Presses whatever lies open, and taps where a cutscene may wait for it. He never gives up.
struct Somebody : Finger {
  void act() {
    engine::runFrames(random.range(5, 40));
    auto buttons = openButtons();
    std::erase_if(buttons, [](const Button* button) { return button->name == "forfeitButton"; });
    buttons.empty() ? tap(engine::vec2(640, 20)) : tap(*random.pick(buttons));
  }
  engine::Random random{3};
};

TEST(Bot, PlaysAWholeMatchWithWhomNobodyElseHasMet) {
  constexpr double kLongest = 1800;  // seconds
  ASSERT_TRUE(Finger::startGame());
  ASSERT_TRUE(Finger::press("multiplayer") && Finger::reach(scenes::lobby));
  Finger::pressBack();  // the rules
  ASSERT_TRUE(Finger::press("play") && Finger::press("twoOvers"));
  for (const char* button : {"Next", "Next", "Play"})
    ASSERT_TRUE(engine::runUntil([button] { return Finger::press(button); }, 3600)) << button;
  ASSERT_TRUE(Finger::reach(scenes::match));

  Somebody user;
  const auto isOver = [] { return MatchSummary::ms->isMatchSummaryActive; };
  while (!isOver() && engine::time::real() < kLongest) user.act();
  ASSERT_TRUE(isOver()) << textsBelow(engine::currentScene().root(), " | ");
  const bool isWin = Match::mmd->result.isWin;
  EXPECT_EQ(engine::preferences::getText(GamePlayerPrefs::MPMatchResultHistory), isWin ? "1,EMPTY" : "-1,EMPTY");

  ASSERT_TRUE(engine::runUntil([] { return Finger::press("nextButton"); }, 3600));
  ASSERT_TRUE(Finger::reach(scenes::lobby)) << engine::sceneName();
  EXPECT_FALSE(MpManager::isBotMatch());
}

}  // namespace
