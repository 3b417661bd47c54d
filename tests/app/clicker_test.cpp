#include <gtest/gtest.h>

#include <cstdlib>
#include <deque>
#include <map>
#include <numeric>

#include "../finger.hpp"
#include "engine/end_game.hpp"
#include "engine/log.hpp"
#include "engine/random.hpp"

namespace {

/// Somebody who presses whatever he can, drags, types and goes back, without any plan, through the whole game. Nothing
/// may break, and there must always be a way on.
class Clicker : public testing::TestWithParam<int>, protected Finger {
 protected:
  Clicker() { engine::logPrints = false; }
  ~Clicker() override { engine::logPrints = true; }

  void openGame() {
    note("-- opens the game");
    engine::endGame();
    engine::openScene("splashCricket");
    reach("MainMenu");
  }

  void step() {
    if (engine::quitting()) return openGame();
    const auto buttons = openButtons();
    lastOpen = buttons.empty() ? lastOpen : frames;
    const int what = random.range(0, 100);
    if (what < 4) {
      note("back");
      pressBack();
    } else if (what < 12 || buttons.empty()) {
      drag();
    } else if (what < 14) {
      note("types");
      engine::input::type(random.pick(std::vector<std::string>{"9", "Ed", "<size=99>", "\n", "  ", "Ö"}));
    } else {
      const Button& button = *newer(buttons);
      note(button.name + (button.text.empty() ? "" : " \"" + button.text + "\""));
      tap(button);
    }
    wait(random.chance(15) ? random.range(60, 600) : random.range(0, 30));
  }

  /// All presses so far, the last ones only.
  std::string trail() const { return std::accumulate(notes.begin(), notes.end(), std::string()); }
  double secondsWithoutButton() const { return static_cast<double>(frames - lastOpen) / 60; }

  engine::Random random{1};

 private:
  /// Of three, the one that was pressed least.
  const Button* newer(const std::vector<Button*>& buttons) {
    const Button* chosen = nullptr;
    for (int i = 0; i < 3; ++i)
      if (const Button* other = random.pick(buttons); !chosen || presses[other->name] < presses[chosen->name])
        chosen = other;
    ++presses[chosen->name];
    return chosen;
  }
  void drag() {
    const auto somewhere = [this] {
      return engine::input::screenSize() * engine::vec2(random.range(0.f, 1.f), random.range(0.f, 1.f));
    };
    const engine::vec2 from = somewhere(), to = somewhere();
    engine::input::touch(0, engine::TouchPhase::began, from);
    for (int i = 1; i <= 4; ++i) {
      engine::runFrame();
      engine::input::touch(0, engine::TouchPhase::moved, from + (to - from) * (static_cast<float>(i) / 4));
    }
    engine::input::touch(0, engine::TouchPhase::ended, to);
    engine::runFrames(2);
  }
  void wait(int count) {
    engine::runFrames(count);
    frames += count + 4;
  }
  void note(const std::string& what) {
    notes.push_back(engine::sceneName() + ": " + what + "\n");
    if (notes.size() > 40) notes.pop_front();
  }

  std::map<std::string, int> presses;
  std::deque<std::string> notes;
  long frames = 0, lastOpen = 0;
};

TEST_P(Clicker, FindsNothingThatBreaksAndAlwaysAWayOn) {
  const char* const asked = std::getenv("CLICKS");
  const int clicks = asked ? std::atoi(asked) : 1500;
  random.reseed(static_cast<std::uint64_t>(GetParam()));
  openGame();
  for (int i = 0; i < clicks && !HasFailure(); ++i) {
    step();
    // The longest that a match keeps its player waiting is a review with all its pictures.
    ASSERT_LT(secondsWithoutButton(), 180) << "nothing can be pressed any more";
  }
  EXPECT_FALSE(HasFailure()) << "after\n" << trail();
}

INSTANTIATE_TEST_SUITE_P(, Clicker, testing::Range(1, 5));

}  // namespace
