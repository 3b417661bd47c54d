#include <benchmark/benchmark.h>

#include "engine/scene.hpp"
#include "engine/ui/painter.hpp"
#include "engine/ui/ui.hpp"

using namespace engine;

/// A picture's list of rectangles for a full screen; the budget is 0.2 ms.
static void FullScreen(benchmark::State& state) {
  build("gallery", openEmptyScene().root());
  ui::Painter painter;
  for (auto _ : state) {
    painter.begin(1280, 720);
    ui::paint(painter);
  }
}
BENCHMARK(FullScreen)->Unit(benchmark::kMicrosecond);

/// What its widgets cost a frame in which nobody touches them.
static void FullScreenAtRest(benchmark::State& state) {
  build("gallery", openEmptyScene().root());
  for (auto _ : state) ui::step();
}
BENCHMARK(FullScreenAtRest);
