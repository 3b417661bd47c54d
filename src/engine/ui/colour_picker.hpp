#pragma once

#include "engine/event.hpp"
#include "engine/ui/widget.hpp"

namespace engine::ui {

/// Any opaque colour: a strip with all hues, and above it the shades of the chosen one.
class ColourPicker : public Widget {
 public:
  explicit ColourPicker(std::string name = {}, Object* parent = nullptr);

  /// Raised when a finger has chosen another colour.
  Event<Colour> changed;

  Colour chosen() const;
  void choose(Colour colour);

  void draw(Painter& painter, const Rect& own) const override;
  bool takesTouches() const override { return true; }
  bool keepsFinger() const override { return true; }
  void touchBegan(const Touch& touch, vec2 point) override;
  void touchMoved(const Touch& touch, vec2 point) override;

 private:
  Rect shades() const;
  Rect strip() const;

  float hue_ = 0, strength_ = 0, light_ = 1;  // hue, saturation and brightness, 0 to 1
  bool onStrip_ = false;
};

}  // namespace engine::ui
