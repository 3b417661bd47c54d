#include "economy/ads/quizlark_handler.hpp"
#include "economy/economy.hpp"
#include "engine/at.hpp"
#include "engine/crypto.hpp"
#include "shell/shell_config.hpp"

namespace {

TEST_F(Economy, PromotionsComeByPriorityAndCountOnceAllBannersAreThere) {
  begin();
  const std::string picture = *engine::crypto::fromBase64(
      "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAIAAACQd1PeAAAADElEQVR4nGP4z8AAAAMBAQDJ/pLvAAAAAElFTkSuQmCC");
  answer("banner1", picture);
  answer("banner2", picture);
  std::string list = R"({"status":"SUCCESS","result":[{"data":{"promotions":[)";
  for (const char* priority : {"3", "1", "2"})
    list += std::string(list.back() == '[' ? "" : ",") + R"({"id":)" + priority + R"(,"priority":")" + priority +
            R"(","banner_url":"https://game.local/banner)" + priority + R"("})";
  int requests = 0;
  server::replace("promotion/list.json", [&](const auto&) { return ++requests, server::answer(list + "]}}]}"); });

  auto& handler = engine::currentScene().root().add<QuizlarkHandler>();
  runFrames(2);
  handler.Call();
  runFrames(20);
  EXPECT_EQ(requests, 1) << "asked again while the first request was on its way";
  ASSERT_EQ(handler.promotions.size(), 3u);
  for (int i = 0; i < 3; ++i) EXPECT_EQ(engine::at(handler.promotions, i).id, i + 1);
  EXPECT_FALSE(handler.HasActivePromotions());

  answer("banner3", picture);
  handler.Call();
  runFrames(20);
  EXPECT_TRUE(handler.HasActivePromotions());

  ShellConfig::get().enableQuizlark = false;
  handler.Call();
  runFrames(20);
  EXPECT_EQ(requests, 2);
}

}  // namespace
