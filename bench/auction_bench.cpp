#include <benchmark/benchmark.h>

#include "core/scenes.hpp"
#include "devtools/finger.hpp"
#include "engine/graphics/quality.hpp"
#include "engine/scene.hpp"
#include "pictures.hpp"

namespace {

/// The auction room with its people, by quality and by second of the opening flight: from above, and before their
/// faces. Without a graphics card the lowest quality should make 15 pictures a second.
void pictureOfTheAuction(benchmark::State& state) {
  engine::Window window;
  if (!openUnseen(window, state)) return;
  engine::openScene(scenes::auction);
  Finger::reach(scenes::auction);
  Finger::press("no");  // the auction of the last run is over
  for (const char* button : {"next", "next", "Start"})
    if (!Finger::press(button)) return state.SkipWithError("the auction does not open");
  engine::setQualityLevel(static_cast<int>(state.range(0)));
  engine::runFrames(60 * static_cast<int>(state.range(1)));
  measurePictures(window, state);
}
BENCHMARK(pictureOfTheAuction)
    ->ArgsProduct({{0, 4}, {1, 16}})
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->UseRealTime();

}  // namespace
