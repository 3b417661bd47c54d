#include <gtest/gtest.h>

#include "engine/scene.hpp"
#include "engine/ui/controls.hpp"

TEST(NewcomerHint, GoesOnceThePlayerKnowsTheButton) {
  constexpr const char* kScreen = R"(<screen><button id="run"/>
    <make template="newcomer_hint" lesson="running" button="run" presses="3" says="Press Run"/></screen>)";
  const auto open = []() -> engine::Object& {
    engine::Object& screen = engine::buildFrom(kScreen, engine::openEmptyScene().root());
    engine::runFrame();
    return screen;
  };
  const auto press = [](engine::Object& screen) {
    dynamic_cast<engine::ui::Button&>(screen.need("run")).press();
    engine::runFrame();
  };
  engine::Object& first = open();
  press(first);
  press(first);
  EXPECT_TRUE(first.find("newcomerHint"));
  engine::Object& second = open();  // the next match
  press(second);
  EXPECT_FALSE(second.find("newcomerHint"));
  EXPECT_FALSE(open().find("newcomerHint"));
}

TEST(NewcomerHint, IsSeenAsLongAsTheButtonIs) {
  constexpr const char* kScreen = R"(<screen><button id="bowl"/>
    <make template="newcomer_hint" lesson="bowling" button="bowl" presses="3" says="Press Bowl"/></screen>)";
  engine::Object& screen = engine::buildFrom(kScreen, engine::openEmptyScene().root());
  const auto& hint = dynamic_cast<engine::ui::Widget&>(screen.need("newcomerHint"));
  for (const bool isShown : {true, false, true}) {
    screen.need("bowl").setShown(isShown);
    engine::runFrame();
    EXPECT_EQ(hint.opacity > 0, isShown);
  }
}
