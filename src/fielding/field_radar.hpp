#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// The ground seen from above, with sixteen markers as children in a fixed order. Two of them stand on its edge and
/// tell how large it is.
///
/// Places on it are in design units from its middle, x right and y up.
class FieldRadar {
 public:
  enum Child { firstFielder = 0, bowler = 9, keeper, rightEdge, topEdge, striker, nonStriker, ball };
  static constexpr int fielders = 9;
  /// Metres from the middle to the edge.
  static constexpr float groundSize = 75;

  explicit FieldRadar(engine::ui::Widget& markers) : markers_(markers) {}

  engine::ui::Widget& marker(int child) const { return static_cast<engine::ui::Widget&>(markers_.child(child)); }
  engine::vec2 at(int child) const { return {marker(child).offset.x, -marker(child).offset.y}; }
  void place(int child, engine::vec2 at) const { marker(child).offset = {at.x, -at.y}; }

  engine::vec2 size() const { return {at(rightEdge).x, at(topEdge).y}; }
  engine::vec2 fromGround(engine::vec3 ground) const { return engine::vec2(ground.x, ground.z) * size() / groundSize; }
  engine::vec3 toGround(engine::vec2 at) const {
    const engine::vec2 ground = at * groundSize / size();
    return {ground.x, 0, ground.y};
  }
  void show(int child, engine::vec3 ground) const { place(child, fromGround(ground)); }

 private:
  engine::ui::Widget& markers_;
};
