#include <gtest/gtest.h>

#include "engine/component.hpp"
#include "engine/http.hpp"
#include "engine/input.hpp"
#include "engine/local_server.hpp"
#include "engine/scene.hpp"
#include "engine/ui/ui.hpp"

namespace engine {
namespace {

/// An exception that nobody caught in a frame would end the program.
struct Exceptions : testing::Test {
  Exceptions() {
    onException = [this](std::string_view, std::string_view what) { told += what; };
  }
  ~Exceptions() override { onException = before; }

  struct Idle : Component {};
  Idle& owner = (new Object("owner", &currentScene().root()))->add<Idle>();
  const decltype(onException) before = onException;
  std::string told;
};

TEST_F(Exceptions, OfAConditionEndItsRoutineAlone) {
  bool throws = false, wentOn = false, othersWentOn = false;
  const RoutineHandle waiting = owner.run([&]() -> Routine {
    co_await until([&] { return throws ? throw std::runtime_error("no") : false; });
    wentOn = true;
  });
  owner.run([&]() -> Routine {
    co_await finished(waiting);
    othersWentOn = true;
  });
  runFrame();
  throws = true;
  runFrames(3);
  EXPECT_EQ(told, "no");
  EXPECT_FALSE(waiting.isRunning() || wentOn);
  EXPECT_TRUE(othersWentOn);
}

TEST_F(Exceptions, OfTheLocalServerAreAnAnswer) {
  local_server::replace("broken", [](const auto&) -> http::Reply { throw std::runtime_error("no"); });
  http::Reply reply;
  owner.run([&]() -> Routine {
    reply = co_await http::send(http::get("https://" + std::string(local_server::kHost) + "/broken"));
  });
  runFrames(local_server::kFrames + 1);
  EXPECT_EQ(told, "no");
  EXPECT_EQ(reply.status, 500);
}

TEST_F(Exceptions, OfWhoListensToAWidgetLeaveItAtWork) {
  auto& field = static_cast<ui::TextField&>(
      buildFrom(R"(<screen><textfield id="name" width="200" height="40"/></screen>)", currentScene().root())
          .need("name"));
  field.changed.join(owner, [](const std::string&) { throw std::runtime_error("no "); });
  field.setFocus(true);
  for (const char* letter : {"a", "b"}) {
    input::type(letter);
    runFrame();
  }
  EXPECT_EQ(told, "no no ");
  EXPECT_EQ(field.text(), "ab");
}

}  // namespace
}  // namespace engine
