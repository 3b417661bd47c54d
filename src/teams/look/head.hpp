#pragma once

#include <string_view>

#include "engine/graphics/renderer.hpp"

/// The face and hair of a person who is not a player, such as an umpire. The rest of the body is dressed
/// elsewhere.
class Head {
 public:
  explicit Head(engine::Object& figure);

  /// Puts on the head with this name in `tools/figure/heads.cpp`, as that of an older man. `skin` is a colour such as
  /// "daab8e".
  void wear(std::string_view man, std::string_view skin);
  /// Covers the hair, as a hat does that shades the face, or shows it.
  void wearHat(bool on);

 private:
  engine::SkinnedRenderer &face_, &hair_;
};
