#include <gtest/gtest.h>

#include "engine/animation/clip.hpp"
#include "engine/animation/controller.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"

/// Reads every animation controller of the game, and checks that all its clips exist.
TEST(Controllers, AreWhole) {
  engine::onLog = [](engine::LogLevel, std::string_view text) { ADD_FAILURE() << text; };
  const std::string_view folder = "animation/controllers/";
  const auto paths = engine::files::resources(folder, ".txt");
  EXPECT_FALSE(paths.empty());
  for (const std::string& path : paths)
    EXPECT_NO_THROW(engine::findController(path.substr(folder.size(), path.size() - folder.size() - 4))) << path;
}
