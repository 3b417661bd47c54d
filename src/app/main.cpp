#include <cstdio>

#include "app/options.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "engine/random.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "engine/window.hpp"

namespace {

using app::Options;

/// Runs the frames that are due, six at most, and then draws once.
void play(engine::Window& window) {
  double due = engine::time::wallSeconds();
  while (!engine::quitting()) {
    window.pumpInput();
    const double now = engine::time::wallSeconds();
    for (int frames = 0; due <= now; due += engine::time::kFrame) {
      if (++frames <= 6) engine::runFrame();
    }
    window.draw();
    window.show();
  }
}

/// Plays `at` seconds as fast as it can and leaves a picture of them.
int takePicture(engine::Window& window, const Options& options) {
  engine::runFrames(static_cast<int>(options.at / engine::time::kFrame));
  window.draw();
  return window.writePng(options.shot) ? 0 : 1;
}

}  // namespace

int main(int argc, char** argv) {
  const auto options = app::readOptions({argv + 1, argv + argc});
  if (!options) {
    std::fputs(app::kUsage, stderr);
    return 2;
  }
  if (options->help) {
    std::fputs(app::kUsage, stdout);
    return 0;
  }
  if (!options->data.empty()) engine::files::setDataFolder(options->data);
  engine::matchRandom().reseed(options->seed);

  engine::Window window;
  if (!options->headless) {
    engine::Window::Options look;
    look.width = options->width;
    look.height = options->height;
    look.fullScreen = options->fullScreen;
    look.offscreen = !options->shot.empty();
    if (!window.open(look)) return 1;
  }
  engine::openScene(options->scene);
  if (options->headless) {
    engine::runUntil(engine::quitting, 1 << 30);
    return 0;
  }
  if (!options->shot.empty()) return takePicture(window, *options);
  play(window);
  return 0;
}
