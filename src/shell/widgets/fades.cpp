#include "shell/widgets/fades.hpp"

#include "core/debugging/my_debug.hpp"
#include "engine/time.hpp"
#include "engine/ui/read.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(FadeCanvas)
ENGINE_COMPONENT(FadeImage)
ENGINE_COMPONENT(FadeSprite)

void Fade::configure(const engine::Attributes& attributes) {
  const engine::ui::Reader read{attributes};
  read.number("speed", fadeSpeed);
  read.number("minAlpha", minAlpha);
  read.number("maxAlpha", maxAlpha);
  read.flag("continuous", continuous);
  read.flag("startsVisible", startsVisible);
  read.flag("fadeOnAwake", fadeOnAwake);
}

void Fade::begin() {
  setAlpha(startsVisible ? maxAlpha : minAlpha);
  if (fadeOnAwake) run(startsVisible ? FadeOut() : FadeIn());
}

engine::Routine Fade::fadeTo(bool in) {
  const float end = in ? maxAlpha : minAlpha;
  const float direction = in ? 1.0f : -1.0f;
  for (float now = alpha(); (end - now) * direction > 0;) {
    co_await engine::nextFrame();
    now += direction * fadeSpeed * engine::time::delta();
    setAlpha(now);
  }
  setAlpha(end);
  if (continuous) run(in ? FadeOut() : FadeIn());
}

void FadeCanvas::start() {
  const auto isPicture = [](engine::ui::Widget* widget) {
    return dynamic_cast<engine::ui::Image*>(widget) || dynamic_cast<engine::ui::Panel*>(widget);
  };
  auto* own = dynamic_cast<engine::ui::Widget*>(&object);
  if (isPicture(own)) m_image = own;
  for (engine::ui::Widget* widget : widgetsBelow<engine::ui::Widget>(object))
    if (!m_image && isPicture(widget)) m_image = widget;
  if (!m_image) return MyDebug::logError("FadeCanvas: No Image Child found!");
  begin();
}

/// Fades out from the highest alpha, whatever it was before.
engine::Routine FadeImage::FadeOut() {
  m_canvas.opacity = maxAlpha;
  return Fade::FadeOut();
}
