#include <gtest/gtest.h>

#include "ballplay/ball_deliverer.hpp"
#include "ballplay/bowling_control_ui_handler.hpp"
#include "ballplay/played_match.hpp"
#include "engine/input.hpp"
#include "engine/ui/ui.hpp"
#include "match/ball_char.hpp"

using engine::TouchPhase;
using engine::vec2;
using engine::ui::Widget;
using Kova::Core::Common::BallDelivery;
using Kova::Core::Common::ControlType;

namespace {

Widget& widget(std::string_view name) {
  return dynamic_cast<Widget&>(BowlingControlUIHandler::instance->object.need(name));
}
vec2 middle(const Widget& of) { return engine::ui::toPixel(of.rect().centre()); }

void tap(const Widget& target) {
  engine::input::touch(0, TouchPhase::began, middle(target));
  engine::runFrames(2);
  engine::input::touch(0, TouchPhase::ended, middle(target));
  engine::runFrames(2);
}

void letTheUserBowl() {
  PlayedMatch::innings().isAIBowling = false;
  PlayedMatch::innings().isAIBatting = true;
  engine::runFrames(10);
}

}  // namespace

TEST(Bowling, ComputerBallComesDownWhereItIsAimedUnderBothSchemes) {
  for (const auto controls : {ControlType::CLASSIC, ControlType::JOYSTICK_PRO}) {
    PlayedMatch match(controls);
    for (int ball = 0; ball < 3; ++ball) {
      ASSERT_TRUE(match.runTo(InningStates::ballDelivered));
      const engine::vec3 marker = BallDeliverer::bd->bounceAt.position();
      const engine::vec3 bounce = match.bounce();
      EXPECT_NEAR(bounce.x, marker.x, 0.15f);
      EXPECT_NEAR(bounce.z, marker.z, 0.8f);
      ASSERT_TRUE(match.runTo(InningStates::Umpire));
    }
  }
}

TEST(Bowling, UserPicksPlacesAndTimesAJoystickBall) {
  PlayedMatch match(ControlType::JOYSTICK_PRO);
  letTheUserBowl();
  const auto& screen = *BowlingControlUIHandler::instance;
  tap(dynamic_cast<Widget&>(widget("deliveriesHolder").child(2)));
  EXPECT_EQ(screen.ballDelivery, BallDelivery::IS);

  const vec2 stick = middle(widget("joystick"));
  engine::input::touch(1, TouchPhase::began, stick);
  engine::runFrame();
  engine::input::touch(1, TouchPhase::moved, stick + vec2(-20, 30));
  engine::runFrames(5);
  engine::input::touch(1, TouchPhase::ended, stick + vec2(-20, 30));
  engine::runFrames(5);
  const engine::vec3 marker = BallDeliverer::bd->bounceAt.position();
  EXPECT_LT(marker.x, -0.2f);
  EXPECT_GT(marker.z, 6);

  tap(widget("offTurnSlider"));
  tap(widget("okButton"));
  ASSERT_TRUE(match.runTo(InningStates::ballDelivered));
  EXPECT_EQ(BallDeliverer::bd->ballChar->deliveryType, BallDelivery::IS);
  EXPECT_NEAR(match.bounce().x, marker.x, 0.15f);
}

TEST(Bowling, UserStopsTurnAndSpeedOfASwipeBall) {
  struct {
    int framesOfSpeed;
    bool isNoBall;
  } cases[]{{70, false}, {150, true}};
  for (const auto& c : cases) {
    PlayedMatch match(ControlType::CLASSIC);
    letTheUserBowl();
    tap(widget("stopButton"));
    engine::runFrames(c.framesOfSpeed);
    tap(widget("stopButton"));
    ASSERT_TRUE(match.runTo(InningStates::ballDelivered));
    EXPECT_EQ(BallDeliverer::bd->ballChar->isNoBall, c.isNoBall);
  }
}

TEST(Bowling, NonsenseFromThePeerIsIgnored) {
  PlayedMatch match(ControlType::JOYSTICK_PRO);
  letTheUserBowl();  // and nobody moves the marker
  auto& screen = *BowlingControlUIHandler::instance;
  const engine::vec3 marker = BallDeliverer::bd->bounceAt.position();
  for (const char* text : {"", "1", "1,", "x,y", "nan,3", "1,2,3", "1e30,2"}) screen.SetBallBounceMarker(text);
  engine::runFrames(30);
  EXPECT_EQ(BallDeliverer::bd->bounceAt.position(), marker);
  const auto before = screen.ballDelivery;
  for (const char* text : {"", "[]", R"({"BD":99,"greenzoneWidth":20})", R"({"BD":-1,"greenzoneWidth":20})"})
    screen.UpdateBattingClientBowlingUI(text);
  EXPECT_EQ(screen.ballDelivery, before);
  screen.SetBallBounceMarker("-0.5,7.25");
  engine::runFrames(600);
  EXPECT_NEAR(BallDeliverer::bd->bounceAt.position().z, 7.25f, 0.02f);
}
