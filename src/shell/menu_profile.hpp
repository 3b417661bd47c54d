#pragma once

#include "engine/component.hpp"
#include "engine/per_game.hpp"
#include "engine/ui/widget.hpp"

/// A small badge with picture and name, once the game services know the player.
class MenuProfile : public engine::Component {
 public:
  void Instance_OnLogin(bool isfirstAttempt);
  void Instance_OnLoginCustom();
  void Instance_OnLogout();

 private:
  void start() override;
  void enable() override;
  engine::Routine ShowProfile();
  void showChildren(bool show);

  engine::ui::Image& Img_User = widget<engine::ui::Image>("user");
  engine::ui::Text& Txt_Name = widget<engine::ui::Text>("name");
  static inline engine::PerGame<bool> loggedIn = false;
};
