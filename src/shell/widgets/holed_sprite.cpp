#include "shell/widgets/holed_sprite.hpp"

#include "engine/ui/ui.hpp"

using engine::vec2;

ENGINE_COMPONENT(HoledSprite)
ENGINE_COMPONENT(HoledSprite2)
ENGINE_COMPONENT(HideByAlpha, ACTIONS(hide, show))

HoledSprite::HoledSprite() {
  for (auto& band : bands) {
    band = new engine::ui::Panel("band", &object);
    band->setStyle("shade");
    band->blocks = true;
  }
}

void HoledSprite::lateUpdate() {
  const engine::ui::Rect own = hole.rect();
  // The corners of the screen, relative to the hole.
  const vec2 start = -own.at, end = engine::ui::screenUnits() - own.at;
  const engine::ui::Rect around[] = {{start, {end.x - start.x, -start.y}},
                                     {{start.x, own.size.y}, {end.x - start.x, end.y - own.size.y}},
                                     {{start.x, 0}, {-start.x, own.size.y}},
                                     {{own.size.x, 0}, {end.x - own.size.x, own.size.y}}};
  for (std::size_t i = 0; i < bands.size(); ++i) {
    const vec2 size = around[i].size;
    bands[i]->offset = around[i].at;
    bands[i]->size = size;
    bands[i]->setShown(!stopProcesing && size.x > 0 && size.y > 0);
  }
}
