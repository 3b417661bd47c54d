#pragma once

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// Covers the whole screen and then lets it appear, when the first match of a new player skips a summary.
class FadeOutOnAwake : public engine::Single<FadeOutOnAwake> {
 public:
  bool fadeInOut = false;

  void Run();

 private:
  void wake() override;
  void start() override;
  engine::Routine fade();

  engine::ui::Widget& image = dynamic_cast<engine::ui::Widget&>(object);
};
