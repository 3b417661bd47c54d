#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/event.hpp"
#include "engine/input.hpp"
#include "engine/object.hpp"
#include "engine/ui/sprite.hpp"

/// Screens. Sizes are in design units of a 1280x720 screen: x right, y DOWN from the upper left corner.
namespace engine::ui {

class Painter;
struct Style;

struct Rect {
  vec2 at{0};
  vec2 size{0};

  vec2 centre() const { return at + size * 0.5f; }
  vec2 end() const { return at + size; }
  bool holds(vec2 point) const {
    return point.x >= at.x && point.y >= at.y && point.x < at.x + size.x && point.y < at.y + size.y;
  }
  bool operator==(const Rect&) const = default;
};

/// A rectangle on a screen. Everything here may be set at any time; places are computed when somebody asks.
///
/// Its local pose moves, turns and scales it and all below, about its centre and in design units with y down, without
/// disturbing the layout: that is what tweens and animators drive.
class Widget : public Object {
 public:
  explicit Widget(std::string name = {}, Object* parent = nullptr);
  ~Widget() override;

  // Where it lies in its parent: `offset` from the parent's `anchor` to its own `pivot`, both 0 to 1 from the upper
  // left.
  vec2 anchor{0};
  vec2 pivot{0};
  vec2 offset{0};
  /// A side of 0 reaches to the parent's far edge, one of -20 stops 20 before it. In a row or column 0 is the natural
  /// size, and what is below 0 or has no natural size shares the rest.
  vec2 size{0};
  /// Takes its natural size where `size` is 0, also outside of rows and columns.
  bool fits = false;

  /// The colour of its text or picture, the tint of its panel.
  Colour colour = kWhite;
  /// The opacity of this widget and everything below it.
  float opacity = 1;
  /// Whether it and what is below answers touches.
  bool touchable = true;
  /// Stops touches from reaching what lies behind it.
  bool blocks = false;
  /// Hides what is below it outside its rectangle.
  bool clips = false;
  /// The movement with which it comes into sight; see `play`.
  std::string appears;
  /// Seconds before it appears.
  float appearsAfter = 0;
  /// What the back key does while this is the last shown widget that has one: the name of a button below, which it
  /// presses, or an operation of the screen's component. "nothing" keeps the key from what lies behind.
  std::string back;
  /// Opacity as movements drive it, on top of `opacity`.
  float fade = 1;

  /// Sets the look by its name in the theme.
  void setStyle(std::string_view name);
  const Style* style() const { return style_; }

  /// Where it is on the screen now, its parents' movements left out.
  Rect rect() const;
  /// Whether a point in pixels (as touches have them) lies on it, with all movements.
  bool holds(vec2 pixel) const;
  /// A point in pixels as one in the coordinates of `rect`.
  vec2 toLocal(vec2 pixel) const;
  /// When it came into sight, in real time.
  double shownSince() const { return shownSince_; }
  /// Tells that it comes into sight now, though it was active before.
  void comeIntoSight();
  /// The widget it lies in; null for a screen.
  Widget* parentWidget() const;
  /// Whether it answers touches now: it is there, and neither it nor what it lies in has been closed to them.
  bool isWithinReach() const;

  void answerBack();
  /// Throw an exception if no component has the operation that the screen file names.
  void checkAction(std::string_view operation) const;
  void checkBack() const;

  /// The size that the widget needs if none is given; 0 if it does not matter. `width` is the available width, or 0 for
  /// any.
  virtual vec2 naturalSize(float width) const;
  /// Where an anchored widget lies in a rectangle.
  static Rect placeIn(const Rect& own, const Widget& child);
  /// Places the widgets below, one rectangle each in the order of `children`.
  virtual void arrange(const Rect& own, std::vector<Rect>& places) const;
  virtual void readAttributes(const Attributes& attributes);

  // A finger that landed here stays with it until it is lifted. `point` as in `rect`.
  virtual bool takesTouches() const { return false; }
  virtual void touchBegan(const Touch& /*touch*/, vec2 /*point*/) {}
  virtual void touchMoved(const Touch& /*touch*/, vec2 /*point*/) {}
  /// `inside` is true if the finger was lifted on this widget. It is false if a list has taken the finger over.
  virtual void touchEnded(const Touch& /*touch*/, vec2 /*point*/, bool /*inside*/) {}
  /// Draws the widget. Its children are drawn afterwards.
  virtual void draw(Painter& painter, const Rect& own) const;
  /// Whether it takes over a finger that landed on something below it and has moved so far.
  virtual bool takesOver(vec2 /*movement*/) const { return false; }
  /// Never lets a finger go to a list around it.
  virtual bool keepsFinger() const { return false; }
  /// Called once per frame after `wantsSteps`, until it returns false.
  virtual bool step() { return false; }

 protected:
  void wantsSteps();
  /// Calls an operation of the screen's component: of the nearest one above that has it. An empty name is none.
  void callAbove(const std::string& operation, float value = 0);
  /// Tells of a widget's new value: first the operation that its file names as `change`, then those who listen.
  template <class Value>
  void tellChange(Event<Value>& listeners, Value value) {
    callAbove(changeAction_, static_cast<float>(value));
    listeners.raise(value);
  }
  /// Takes over what the style says beyond its shape.
  virtual void styleChanged() {}
  void activeChanged() override;

 private:
  const Style* style_ = nullptr;
  double shownSince_ = 0;
  std::string changeAction_;
};

/// A whole screen. Screens with a higher order are drawn later and touched first; with the same order, the newer one
/// is. A screen may be below another widget and still covers the whole picture.
class Screen : public Widget {
 public:
  explicit Screen(std::string name = {}, Object* parent = nullptr);
  ~Screen() override;

  int order = 0;

  void readAttributes(const Attributes& attributes) override;
};

/// A drawn rectangle with the shape, colours and outline of its style.
class Panel : public Widget {
 public:
  using Widget::Widget;

  void readAttributes(const Attributes& attributes) override;
};

enum class Align { left, centre, right };

/// Text, with <b>, <i>, <size=20> and <color=#rrggbb>, each closed again.
class Text : public Widget {
 public:
  using Widget::Widget;

  std::string text;
  /// In design units; 0 for the style's size. Text that is too wide is drawn smaller.
  float letterSize = 0;
  Align align = Align::left;
  /// 0 at the top of its rectangle, 0.5 in the middle, 1 at the bottom.
  float vertical = 0.5f;
  bool bold = false;
  /// Breaks lines at its width.
  bool wraps = false;

  /// The text without its tags.
  std::string plain() const;
  vec2 naturalSize(float width) const override;
  void draw(Painter& painter, const Rect& own) const override;
  void readAttributes(const Attributes& attributes) override;

 protected:
  void styleChanged() override;
};

/// From which side an image is revealed when only a part of it is shown.
enum class FillShape { fromLeft, fromBottom, ring };

/// Shows a sprite.
class Image : public Widget {
 public:
  using Widget::Widget;

  Sprite sprite;
  /// 0 to 1, for bars and timer rings.
  float fill = 1;
  FillShape fillShape = FillShape::fromLeft;
  /// True to draw it without colours.
  bool grey = false;
  /// Keeps the proportions of the sprite.
  bool keepsShape = true;

  void draw(Painter& painter, const Rect& own) const override;
  void readAttributes(const Attributes& attributes) override;
};

}  // namespace engine::ui
