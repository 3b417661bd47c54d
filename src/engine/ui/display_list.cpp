#include "engine/ui/display_list.hpp"

#include "engine/ui/ui.hpp"

namespace engine::ui {
namespace {

Rect overlap(const Rect& a, const Rect& b) {
  const vec2 at = glm::max(a.at, b.at);
  return {at, glm::max(glm::min(a.end(), b.end()) - at, vec2(0))};
}

/// The upright rectangle around a moved one.
Rect around(const Rect& rect, const Turned& moved) {
  const vec2 corners[] = {moved(rect.at), moved(rect.end()), moved({rect.at.x, rect.end().y}),
                          moved({rect.end().x, rect.at.y})};
  vec2 least = corners[0], most = corners[0];
  for (const vec2 corner : corners) {
    least = glm::min(least, corner);
    most = glm::max(most, corner);
  }
  return {least, most - least};
}

class Collector {
 public:
  explicit Collector(std::vector<Shown>& out) : out_(out) {}

  void add(Widget& widget, const Rect& rect, const Shown& above) {
    Shown shown = above;
    shown.widget = &widget;
    shown.rect = rect;
    shown.moved = above.moved * poseOf(widget, rect);
    shown.opacity = above.opacity * widget.opacity * widget.fade;
    shown.touchable = above.touchable && widget.touchable;
    if (shown.opacity <= 0.001f && !widget.takesTouches()) return;
    out_.push_back(shown);
    if (widget.clips) shown.clip = overlap(shown.clip, around(rect, shown.moved));
    if (shown.clip.size.x > 0 && shown.clip.size.y > 0) addChildren(widget, shown);
  }

 private:
  void addChildren(Widget& widget, const Shown& shown) {
    if (widget.children().empty()) return;
    if (places_.size() <= depth_) places_.resize(depth_ + 1);
    std::vector<Rect> places = std::move(places_[depth_]);  // its memory serves the next widget, too
    widget.arrange(shown.rect, places);
    ++depth_;
    std::size_t next = 0;
    for (Object* child : widget.children()) addObject(*child, places[next++], shown);
    --depth_;
    places_[depth_] = std::move(places);
  }

  void addObject(Object& object, const Rect& place, const Shown& above) {
    if (!object.isShown()) return;
    if (auto* widget = dynamic_cast<Widget*>(&object)) {
      if (!dynamic_cast<Screen*>(widget)) add(*widget, place, above);
      return;
    }
    // A plain object between widgets takes no place of its own.
    for (Object* child : object.children()) {
      auto* widget = dynamic_cast<Widget*>(child);
      addObject(*child, widget ? Widget::placeIn(place, *widget) : place, above);
    }
  }

  std::vector<Shown>& out_;
  std::vector<std::vector<Rect>> places_;
  std::size_t depth_ = 0;
};

}  // namespace

Turned poseOf(const Widget& widget, const Rect& rect) {
  const Pose& pose = widget.localPose();
  if (pose.position == vec3(0) && pose.scale == vec3(1) && pose.rotation == kNoTurn) return {};
  const vec3 x = pose.rotation * vec3(pose.scale.x, 0, 0);
  const vec3 y = pose.rotation * vec3(0, pose.scale.y, 0);
  const glm::mat2 turn{vec2(x), vec2(y)};
  const vec2 centre = rect.centre();
  return {turn, centre + vec2(pose.position) - turn * centre};
}

const std::vector<Shown>& displayList() {
  static std::vector<Shown> list;
  list.clear();
  const Rect all{vec2(0), screenUnits()};
  Collector collector(list);
  for (Screen* screen : shownScreens()) collector.add(*screen, all, {nullptr, all, {}, 1, all, true});
  return list;
}

}  // namespace engine::ui
