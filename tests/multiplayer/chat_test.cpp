#include <gtest/gtest.h>

#include "devtools/finger.hpp"
#include "engine/session/local_line.hpp"
#include "engine/session/session.hpp"
#include "match/played_mode.hpp"
#include "multiplayer/mp_manager.hpp"
#include "new_match.hpp"

namespace {

using namespace engine::session;
using Kova::Multiplayer::MpManager;
using Kova::Multiplayer::MpState;

TEST(Chat, BothPlayersSeeWhatEachOfThemSays) {
  const auto player = [](const std::string& name) {
    auto session =
        std::make_unique<Session>(engine::session::Player{.id = name, .name = "Sam"}, static_cast<int>(MpState::None));
    session->find(std::make_unique<LocalLine>(), "2 overs");
    return session;
  };
  newMatch(GameMode::multiplayer1vs1, Mode::FULLGAME, 2);
  PlayedMode::of(GameModes::Multiplayer1vs1).enter();
  MpManager& session = MpManager::begin();
  session.Join(player("ann"));
  engine::runFrames(10);
  const auto ben = player("ben");
  std::string heard;
  const auto pass = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      engine::runFrame();
      for (const News& news : ben->step())
        if (news.kind == News::Kind::chat && news.seat == 0) heard += news.text;
    }
  };
  pass(60);
  engine::openScene(scenes::match);
  pass(30);
  const auto shown = [](std::string_view side) {
    const auto& bubble = dynamic_cast<engine::ui::Image&>(engine::currentScene().root().need(side));
    return bubble.isActive() ? bubble.sprite.name() : "";
  };

  const auto& chat = dynamic_cast<engine::ui::Button&>(engine::currentScene().root().need("mainChatBtn"));
  Finger::tap(chat), Finger::tap(chat);  // a double click opens it once
  pass(30);
  ASSERT_TRUE(Finger::press("chatMessageBtn") && Finger::press("say"));
  pass(30);
  EXPECT_EQ(heard, "9");
  EXPECT_EQ(shown("playerSideImage"), "chat/9");
  EXPECT_EQ(shown("oppSideImage"), "");

  ben->chat("4");
  pass(60);
  ben->chat("13");
  ben->chat("../icon/coin");
  pass(90);  // a message can be seen for two seconds
  EXPECT_EQ(shown("oppSideImage"), "chat/13");
  pass(60);
  EXPECT_EQ(shown("oppSideImage"), "");
}

}  // namespace
