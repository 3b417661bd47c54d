#pragma once

#include <string_view>

#include "engine/graphics/renderer.hpp"

/// Face, neck and hair of anybody who is no player, on the object of his figure; what he wears below is not its matter.
class Head {
 public:
  explicit Head(engine::Object& figure);

  /// A man of `tools/figure/heads.cpp`, and the colour of his skin, as "daab8e".
  void wear(std::string_view man, std::string_view skin);
  /// Off where he has something on his head.
  void showHair(bool shown) { hair_.setEnabled(shown); }

 private:
  engine::SkinnedRenderer &face_, &neck_, &hair_;
};
