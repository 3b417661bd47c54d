#include "hud/confetti.hpp"

#include <array>
#include <cmath>

#include "engine/random.hpp"
#include "engine/time.hpp"
#include "engine/ui/ui.hpp"

ENGINE_COMPONENT(Confetti)

void Confetti::wake() {
  constexpr std::array kColours{"gold", "white", "sky", "red", "green", "amber"};
  engine::Random& random = engine::looseRandom();
  for (auto* widget : widgets<engine::ui::Widget>("flake")) {
    widget->colour = engine::ui::colour(kColours[flakes.size() % kColours.size()]);
    flakes.push_back({widget,
                      {random.range(0.0f, 1.0f), random.range(-1.0f, -0.05f)},
                      random.range(0.16f, 0.34f),
                      random.range(2.0f, 6.0f)});
  }
}

void Confetti::update() {
  constexpr float kSway = 22, kMargin = 0.05f;
  age += engine::time::realDelta();
  const engine::vec2 screen = engine::ui::screenUnits();
  for (const Flake& flake : flakes) {
    const float turn = flake.spin * (age + 1);
    const float down = std::fmod(flake.from.y + kMargin + flake.speed * age, 1 + 2 * kMargin) - kMargin;
    flake.widget->setLocalPose({{flake.from.x * screen.x + kSway * std::sin(turn / 2), down * screen.y, 0},
                                glm::angleAxis(turn / 3, engine::vec3(0, 0, 1)),
                                {1, 0.25f + 0.75f * std::abs(std::cos(turn)), 1}});
  }
}
