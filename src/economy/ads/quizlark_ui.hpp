#pragma once

#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// A promotion's banner, which opens its page.
class QuizlarkAdItem : public engine::Component {
 public:
  void Init(const engine::ui::Sprite& texture, std::string_view link, int promotion);
  void OnClick();

  int id = 0;

 private:
  Image& myImage = widget<Image>("banner");
  std::string url;
};

/// A tip on the main menu. It changes each time the player comes back to the menu.
class QuizlarkUI : public engine::Component {
 public:
  void Refresh();
  void RefreshTips();

 private:
  void enable() override { Refresh(); }
  void start() override;

  Text& Txt_tips = widget<Text>("tip");
};
