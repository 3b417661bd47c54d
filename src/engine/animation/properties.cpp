#include "engine/animation/animator.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/ui/widget.hpp"

// What clips may change of cameras and widgets, beside their place.

namespace engine {
namespace {

ui::Widget* widget(Object& object) { return dynamic_cast<ui::Widget*>(&object); }

[[maybe_unused]] const bool hasProperties = [] {
  animatedProperty("fov", [](Object& o, float value) {
    if (auto* camera = o.get<Camera>()) camera->fieldOfView = value;
  });
  animatedProperty("opacity", [](Object& o, float value) {
    if (auto* w = widget(o)) w->opacity = value;
  });
  animatedProperty("red", [](Object& o, float value) {
    if (auto* w = widget(o)) w->colour.r = value;
  });
  animatedProperty("green", [](Object& o, float value) {
    if (auto* w = widget(o)) w->colour.g = value;
  });
  animatedProperty("blue", [](Object& o, float value) {
    if (auto* w = widget(o)) w->colour.b = value;
  });
  return true;
}();

}  // namespace
}  // namespace engine
