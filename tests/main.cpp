#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "engine/files.hpp"
#include "engine/http.hpp"
#include "engine/input.hpp"
#include "engine/preferences.hpp"
#include "engine/random.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "presentation/sound/sfx_manager.hpp"

namespace {

/// Every test begins in an empty scene with the same random numbers; an exception of a callback fails it.
class FreshWorld : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    engine::time::setScale(1);
    engine::input::reset();
    engine::http::trust("");
    engine::openEmptyScene();
    engine::matchRandom().reseed(1);
    engine::looseRandom().reseed(2);
    if (!SFXManager::instance) engine::build("sound", engine::currentScene().root());  // every button clicks
  }
  void OnTestEnd(const testing::TestInfo&) override { engine::openEmptyScene("empty"); }
};

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  const auto folder = std::filesystem::temp_directory_path() / ("cricket-tests-" + std::to_string(getpid()));
  std::filesystem::create_directories(folder);
  engine::files::setDataFolder(folder);
  engine::onException = [](std::string_view where, std::string_view what) { ADD_FAILURE() << where << ": " << what; };
  testing::UnitTest::GetInstance()->listeners().Append(new FreshWorld);
  const int result = RUN_ALL_TESTS();
  engine::preferences::flush();  // or they are written while the folder goes
  std::filesystem::remove_all(folder);
  return result;
}
