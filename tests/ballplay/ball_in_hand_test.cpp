#include <utility>

#include "engine/animation/animator.hpp"
#include "engine/time.hpp"
#include "fielding/player.hpp"
#include "match/in_play.hpp"
#include "played_match.hpp"

using engine::vec3;

/// Hands are where the ball comes, so that nobody sees it leap: in pick-ups, catches, dives and at the stumps.
TEST(BallInHand, LiesThereFromTheFirstPictureOn) {
  constexpr int kTakes = 60;
  constexpr float kBeside = 0.2f;  // metres from the way on which it came
  PlayedMatch match(Kova::Core::Common::ControlType::JOYSTICK_PRO, 20);
  const BallInformationHolder& ball = PlayedMatch::ball();
  const engine::Object& shown = ball.GetBallTransform().need("ballMesh");
  vec3 before{0}, last{0};
  bool wasHeld = true;
  int takes = 0;
  const auto look = [&] {
    for (const Player* man : innings().bowlingTeam->rosterPlayers) man->animator->pose();  // as if all were filmed
    const vec3 at = shown.seenPose().position;
    const bool isPlayed = isIn(InningStates::ballDelivered) || isIn(InningStates::ballHitTravelling) ||
                          isIn(InningStates::ballReturningBack);
    const bool isHeld = isPlayed && ball.isHeld();
    if (isHeld) EXPECT_NEAR(glm::distance(at, ball.GetBallTransform().parent()->seenPose().position), 0, 0.01f);
    if (isHeld && !wasHeld) {
      ++takes;
      const vec3 way = engine::unit(last - before);
      const vec3 leap = at - last;
      EXPECT_LT(glm::length(leap - way * glm::dot(leap, way)), kBeside) << takes;
    }
    wasHeld = isHeld || !isPlayed;
    before = std::exchange(last, at);
    return takes >= kTakes;
  };
  EXPECT_TRUE(engine::runUntil(look, 60 * 1800));
}
