#pragma once

#include <benchmark/benchmark.h>

#include "engine/scene.hpp"
#include "engine/window.hpp"

/// Without a screen. False where there is no window to draw to; the benchmark then says so.
inline bool openUnseen(engine::Window& window, benchmark::State& state) {
  engine::Window::Options options;
  options.offscreen = true;
  if (window.open(options)) return true;
  state.SkipWithError("no window");
  return false;
}

/// How long each picture of the scene takes that is open now.
inline void measurePictures(engine::Window& window, benchmark::State& state) {
  const auto draw = [&window] {
    window.draw();
    window.show();
  };
  for (int i = 0; i < 3; ++i) draw();  // copies everything to the card
  for (auto _ : state) draw();
  engine::openEmptyScene();
}
