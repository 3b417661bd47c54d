#pragma once

#include <string>

#include "engine/component.hpp"
#include "engine/ref.hpp"

namespace engine::ui {
class Button;
}

/// A line of text beside a button that says what the button does, until the user has pressed it often enough. Presses
/// count over all matches. The line is seen only while the widget around it can be touched.
///
///     <button id="run"/>
///     <make template="newcomer_hint" lesson="running" button="run" presses="3" says="Press Run to score"/>
class NewcomerHint : public engine::Component {
  void configure(const engine::Attributes& attributes) override;
  void start() override;
  void lateUpdate() override;

  std::string lesson, button;
  engine::Ref<Button> control;
  int presses = 1;
};
