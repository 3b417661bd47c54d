#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Fades something in and out, between two values of alpha and at an even speed of game time. It can start by itself,
/// as set in the scene file:
///
///     <FadeImage startsVisible="false" fadeOnAwake="true" speed="2"/>
///
/// or from code: `co_await cover.FadeIn()`.
class Fade : public engine::Component {
 public:
  float fadeSpeed = 1;  // alpha a second
  float minAlpha = 0;
  float maxAlpha = 1;
  /// True to fade in and out forever.
  bool continuous = false;

  bool isVisible() const { return alpha() == maxAlpha; }
  bool isHidden() const { return alpha() == minAlpha; }
  engine::Routine FadeIn() { return fadeTo(true); }
  virtual engine::Routine FadeOut() { return fadeTo(false); }

 protected:
  void configure(const engine::Attributes& attributes) override;

  virtual float alpha() const = 0;
  virtual void setAlpha(float alpha) = 0;
  /// Sets the first state, and fades from there if `fadeOnAwake` is set.
  void begin();

 private:
  engine::Routine fadeTo(bool in);

  bool startsVisible = false;
  bool fadeOnAwake = false;
};

/// Fades the first image or panel on or below its object, such as the cover between two scenes.
class FadeCanvas : public Fade {
  void start() override;
  float alpha() const override { return m_image ? m_image->colour.a : 0; }
  void setAlpha(float alpha) override {
    if (m_image) m_image->colour.a = alpha;
  }

  engine::Ref<Widget> m_image;
};

/// Fades a widget with everything below it. Starts again each time the widget is shown.
class FadeImage : public Fade {
 public:
  engine::Routine FadeOut() override;

 private:
  void enable() override { begin(); }
  float alpha() const override { return m_canvas.opacity; }
  void setAlpha(float alpha) override { m_canvas.opacity = alpha; }

  Widget& m_canvas = dynamic_cast<Widget&>(object);
};

/// Fades the picture on its own object.
class FadeSprite : public Fade {
  void start() override { begin(); }
  float alpha() const override { return m_sprite.colour.a; }
  void setAlpha(float alpha) override { m_sprite.colour.a = alpha; }

  Image& m_sprite = dynamic_cast<Image&>(object);
};
