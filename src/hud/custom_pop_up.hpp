#pragma once

#include <string>

#include "engine/global.hpp"

/// The small message over a match that waits. It keeps what it would show.
class CustomPopUp {
 public:
  static inline engine::Global<CustomPopUp> instance;

  void show(int /*width*/, int /*height*/, int /*x*/, int /*y*/, std::string text, bool /*showOverlay*/) {
    message = std::move(text);
    showing = true;
  }
  void hide() { showing = false; }
  bool isShowing() const { return showing; }

  std::string message;

 private:
  bool showing = false;
};
