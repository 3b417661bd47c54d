#pragma once

#include <array>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// A spotlight: darkens the screen around its own widget.
class HoledSprite : public engine::Component {
 public:
  HoledSprite();

  bool stopProcesing = false;

 private:
  void lateUpdate() override;

  Widget& hole = dynamic_cast<Widget&>(object);
  std::array<engine::ui::Panel*, 4> bands;
};
class HoledSprite2 : public HoledSprite {};

/// Shows and hides a widget by its opacity, so that its place stays reserved.
class HideByAlpha : public engine::Component {
 public:
  bool IsShown() const { return cg.opacity > 0.9f; }
  void hide() {
    if (IsShown()) cg.opacity = 0;
  }
  void show() {
    if (!IsShown()) cg.opacity = 1;
  }

 private:
  Widget& cg = dynamic_cast<Widget&>(object);
};
