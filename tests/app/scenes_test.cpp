#include <gtest/gtest.h>

#include <filesystem>
#include <set>
#include <tuple>

#include "core/scenes.hpp"
#include "devtools/finger.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "match/innings/innings.hpp"
#include "new_match.hpp"

namespace {

/// Opens a scene like the game does: after the services have started, and with a match where the scene needs one.
void open(const std::string& scene) {
  GameServices::ensure();
  engine::runFrame();  // the player is known
  if (scene == scenes::match) newMatch(GameMode::quick, Mode::FULLGAME, 5);
  engine::openScene(scene);
  engine::runFrames(150);
}

/// Tells buttons apart, because lists have many of the same name: the parent's name, the button's name and its text.
using Place = std::tuple<std::string, std::string, std::string>;
Place placeOf(const engine::ui::Button& button) { return {button.parent()->name, button.name, button.text}; }

class EveryScene : public testing::TestWithParam<std::string>, Finger {
 protected:
  /// Presses each button once, also those on panels that open. Where there is no new button it goes back, and after
  /// some steps back it opens the scene again.
  void pressEachButton(const std::string& scene) {
    std::set<Place> pressed;
    for (int backs = 0; backs < 12 && !HasFailure(); ++backs) {
      if (engine::sceneName() != scene || backs == 6) open(scene);
      const Button* const next = firstOpen(pressed);
      if (!next) {
        pressBack();
        continue;
      }
      backs = 0;
      const auto& [around, name, text] = *pressed.insert(placeOf(*next)).first;
      SCOPED_TRACE(around + "/" + name + " " + text);
      tap(*next);
      engine::runFrames(20);
    }
    EXPECT_FALSE(scene == scenes::menu && pressed.size() < 100) << "the menu leads nowhere";
  }

 private:
  static const Button* firstOpen(const std::set<Place>& pressed) {
    for (const Button* button : openButtons())
      if (!pressed.contains(placeOf(*button))) return button;
    return nullptr;
  }
};

std::vector<std::string> all() {
  std::vector<std::string> names;
  for (const std::string& path : engine::files::resources("scenes", ".xml"))
    names.push_back(std::filesystem::path(path).stem().string());
  return names;
}

}  // namespace

TEST_P(EveryScene, AnswersEachOfItsButtons) {
  engine::logPrints = false;
  open(GetParam());
  pressEachButton(GetParam());
}

INSTANTIATE_TEST_SUITE_P(, EveryScene, testing::ValuesIn(all()));
