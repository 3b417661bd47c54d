#include "shell/widgets/count_up.hpp"

#include "engine/text.hpp"
#include "engine/time.hpp"

engine::Routine countUp(int from, int to, std::function<void(int)> show) {
  for (float passed = 0; passed < 1; passed += engine::time::delta()) {
    show(from + engine::text::rounded(static_cast<float>(to - from) * passed));
    co_await engine::nextFrame();
  }
  show(to);
}
