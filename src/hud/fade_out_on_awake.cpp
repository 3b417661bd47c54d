#include "hud/fade_out_on_awake.hpp"

#include "engine/time.hpp"

ENGINE_COMPONENT(FadeOutOnAwake)

void FadeOutOnAwake::wake() { image.opacity = 1; }

void FadeOutOnAwake::start() {
  if (!fadeInOut) run(fade());
}

void FadeOutOnAwake::Run() {
  fadeInOut = true;
  object.show();
  image.opacity = 0.3f;
  run(fade());
}

engine::Routine FadeOutOnAwake::fade() {
  while (fadeInOut && image.opacity < 1) {
    image.opacity += 5 * engine::time::delta();
    co_await engine::nextFrame();
  }
  image.opacity = 1;
  co_await engine::seconds(1);
  while (image.opacity > 0) {
    image.opacity -= engine::time::delta();
    co_await engine::nextFrame();
  }
  image.opacity = 0;
  object.hide();
}
