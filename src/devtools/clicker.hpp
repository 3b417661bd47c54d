#pragma once

#include <deque>
#include <map>
#include <string>
#include <vector>

#include "devtools/finger.hpp"
#include "engine/random.hpp"

/// A robot that tests the whole game without a plan: it presses any button, drags, types, goes back and closes the
/// window.
class Clicker : private Finger {
 public:
  explicit Clicker(int seed) : random(static_cast<std::uint64_t>(seed)) {}

  void openGame();
  void step();

  /// The last steps of the robot, one line each.
  std::string trail() const;
  double secondsWithoutButton() const { return static_cast<double>(frames - lastOpen) / 60; }

 private:
  const Button& newer(const std::vector<Button*>& buttons);
  void drag();
  void closeWindow();
  void wait(int count);
  void note(const std::string& what);

  engine::Random random;
  std::map<std::string, int> presses;
  std::deque<std::string> notes;
  long frames = 0, lastOpen = 0;
};
