#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "engine/files.hpp"
#include "engine/scene.hpp"

/// Builds every screen without waking it. This finds widgets that a component needs and the screen's file lacks, and
/// operations that a button, a switch or the back key calls and no component has.
TEST(Screens, FindAllThatTheyName) {
  engine::Object& hidden = *new engine::Object("hidden", &engine::openEmptyScene().root());
  hidden.hide();
  for (const char* place : {"toss_place", "rain_place"}) engine::build(place, hidden);  // parts of two screens
  std::set<std::string> names;
  for (const std::string& path : engine::files::resources("screens", ".xml")) {
    SCOPED_TRACE(path);
    const std::string name = std::filesystem::path(path).stem().string();
    EXPECT_TRUE(names.insert(name).second) << "two screens have this name";
    engine::build(name, hidden).destroy();
  }
  EXPECT_GT(names.size(), 20u);
}
