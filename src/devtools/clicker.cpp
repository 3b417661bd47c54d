#include "devtools/clicker.hpp"

#include <numeric>

#include "engine/end_game.hpp"

void Clicker::openGame() {
  note("-- opens the game");
  engine::endGame();
  startGame();
}

void Clicker::step() {
  if (engine::quitting()) return openGame();
  const auto buttons = openButtons();
  if (!buttons.empty()) lastOpen = frames;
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
    const Button& button = newer(buttons);
    note(button.name + (button.text.empty() ? "" : " \"" + button.text + "\""));
    tap(button);
  }
  if (random.chance(2)) return closeWindow();
  wait(random.chance(15) ? random.range(60, 600) : random.range(0, 30));
}

/// Closes the window, often while something else is still going on.
void Clicker::closeWindow() {
  wait(random.range(0, 12));
  note("closes the window");
  engine::pauseApp(true);
  engine::quit();
}

std::string Clicker::trail() const { return std::accumulate(notes.begin(), notes.end(), std::string()); }

/// Picks three buttons at random and returns the one that was pressed least.
const Clicker::Button& Clicker::newer(const std::vector<Button*>& buttons) {
  const Button* chosen = nullptr;
  for (int i = 0; i < 3; ++i)
    if (const Button* other = random.pick(buttons); !chosen || presses[other->name] < presses[chosen->name])
      chosen = other;
  ++presses[chosen->name];
  return *chosen;
}

void Clicker::drag() {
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

void Clicker::wait(int count) {
  engine::runFrames(count);
  frames += count + 4;
}

void Clicker::note(const std::string& what) {
  notes.push_back(engine::sceneName() + ": " + what + "\n");
  if (notes.size() > 40) notes.pop_front();
}
