#pragma once

#include "engine/component.hpp"

/// Buttons of the social networks. They bring nothing here, so that no screen opens it.
class FreeCoinsPanel : public engine::Component {
 public:
  static engine::Ref<FreeCoinsPanel> instance;

  void Show() { panel.show(); }
  void backBtn();
  void FBLoginBtn();
  void FBShareBtn();
  void FBInviteBtn();

 private:
  void wake() override { instance = this; }

  engine::Object& panel = anchor("freeCoins");
};
