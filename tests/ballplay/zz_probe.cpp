#include <gtest/gtest.h>
#include <fmt/format.h>
#include "ballplay/ball_deliverer.hpp"
#include "ballplay/ball_information_holder.hpp"
#include "ballplay/bowler_manager.hpp"
#include "engine/animation/animator.hpp"
#include "engine/scene.hpp"
#include "engine/log.hpp"
#include "fielding/player.hpp"
#include "match/ball_char.hpp"
#include "match/game_manager.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/team.hpp"
#include "../../src/app/match_choice.cpp"
#include "engine/time.hpp"
TEST(ZzProbe, Over) {
  engine::onLog = [](auto, std::string_view t) { if (t.find("FOUND")==t.npos && t.find("texture")==t.npos) fmt::print("LOG {}\n", t); };
  app::MatchChoice c; c.overs = 2; c.watch = true;
  c.controls = static_cast<Kova::Core::Common::ControlType>(atoi(getenv("CTL")));
  engine::openScene("start");
  ASSERT_TRUE(app::startMatch(c));
  int last = -5, lastGame = -1; std::string lastAnim;
  for (int f = 0; f < 60 * atoi(getenv("SECS") ? getenv("SECS") : "60"); ++f) {
    engine::runFrame();
    const int game = GameManager::gm ? (int)GameManager::gm->currentState : -9;
    const int st = Innings::instance ? (int)Innings::instance->inningStates() : -9;
    std::string anim;
    if (Innings::instance && st == 2) anim = Innings::instance->bowlingTeam->currentBowler->animator->state().name;
    if (game != lastGame || st != last || anim != lastAnim) {
      auto p = BallInformationHolder::ballInfo ? BallInformationHolder::ballInfo->position() : engine::vec3(0);
      fmt::print("{:6.2f}s game {} innings {} bowler '{}' ball {:.2f} {:.2f} {:.2f}\n", f / 60.0, game, st, anim, p.x, p.y, p.z);
      last = st; lastGame = game; lastAnim = anim;
    }
    if (st == 3 && f % 6 == 0) { auto p = BallInformationHolder::ballInfo->position(); fmt::print("      ball {:.2f} {:.2f} {:.2f}\n", p.x, p.y, p.z); }
  }
}
