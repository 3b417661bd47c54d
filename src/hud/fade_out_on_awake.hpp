#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Covers the whole screen and then lets it appear, when the first match of a new player skips a summary.
class FadeOutOnAwake : public engine::Component {
 public:
  static engine::Ref<FadeOutOnAwake> instance;

  bool fadeInOut = false;

  /// Known from the start: it lies hidden, and does not wake, until it is run.
  FadeOutOnAwake() { instance = this; }

  void Run();

 private:
  void wake() override;
  void start() override;
  engine::Routine fade();

  engine::ui::Widget& image = dynamic_cast<engine::ui::Widget&>(object);
};
