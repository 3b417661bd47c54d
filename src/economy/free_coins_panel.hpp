#pragma once

#include "engine/single.hpp"

/// Buttons of the social networks. They bring nothing here, so that no screen opens it.
class FreeCoinsPanel : public engine::Single<FreeCoinsPanel> {
 public:
  void Show() { panel.show(); }
  void backBtn();
  void FBLoginBtn();
  void FBShareBtn();
  void FBInviteBtn();

 private:
  engine::Object& panel = anchor("freeCoins");
};
