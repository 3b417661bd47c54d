#include "engine/ui/scene_view.hpp"

#include "engine/ui/painter.hpp"
#include "engine/ui/ui.hpp"

namespace engine::ui {

vec4 SceneView::viewport() const {
  const Rect own = rect();
  const vec2 screen = screenUnits();
  return {own.at.x / screen.x, 1 - own.end().y / screen.y, own.size / screen};
}

void SceneView::draw(Painter& to, const Rect& own) const { to.scene(own, style() ? style()->radius : 0); }

}  // namespace engine::ui
