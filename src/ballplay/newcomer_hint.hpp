#pragma once

#include <string>

#include "engine/component.hpp"
#include "engine/ref.hpp"

namespace engine::ui {
class Button;
}

/// A line beside a button, until the user has pressed that often enough. He learns it once, for all matches. It is seen
/// while what it lies in answers touches.
///
///     <button id="run"/>
///     <make template="newcomer_hint" lesson="running" button="run" presses="3" says="Press Run to score"/>
class NewcomerHint : public engine::Component {
 private:
  void configure(const engine::Attributes& attributes) override;
  void start() override;
  void lateUpdate() override;

  std::string lesson, button;
  engine::Ref<engine::ui::Button> control;
  int presses = 1;
};
