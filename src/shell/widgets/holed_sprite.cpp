#include <array>

#include "engine/component.hpp"
#include "engine/ui/ui.hpp"
#include "engine/ui/widget.hpp"

/// A spotlight: darkens the screen around its own widget.
class HoledSprite : public engine::Component {
 public:
  HoledSprite();

  bool stopProcesing = false;

 private:
  void lateUpdate() override;

  Widget& hole = dynamic_cast<Widget&>(object);
  std::array<engine::ui::Panel*, 4> bands;
};
class HoledSprite2 : public HoledSprite {};

/// Shows and hides a widget by its opacity, so that its place stays reserved.
class HideByAlpha : public engine::Component {
 public:
  bool IsShown() const { return cg.opacity > 0.9f; }
  void hide() {
    if (IsShown()) cg.opacity = 0;
  }
  void show() {
    if (!IsShown()) cg.opacity = 1;
  }

 private:
  Widget& cg = dynamic_cast<Widget&>(object);
};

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
