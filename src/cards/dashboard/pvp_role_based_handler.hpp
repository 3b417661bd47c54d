#pragma once

#include <string>
#include <vector>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/lists.hpp"

/// The screen with the player's cards: a tab for each role, and the details of a card with its upgrade.
class PvPRoleBasedhandler : public engine::Single<PvPRoleBasedhandler> {
 public:
  /// Opens the screen, which is made at first use.
  static void open();
  void InitializeAllData();
  /// Opens a tab: 0 for batters, 1 for bowlers, 2 for all-rounders, 3 for keepers.
  void OnClickRole(int role);
  void OnTapCardBtn(const std::string& keyname);
  void OnCrossBtn();
  void OnBackBtn();

 private:
  void wake() override;
  void enable() override { InitializeAllData(); }
  void fill();

  int role_ = 0;
  std::vector<Button*> clickOnRole = widgets<Button>("tab");
  Scroll& content = widget<Scroll>("content");
  Widget& nothing = widget<Widget>("nothing");
  Widget& upgradeScreen = widget<Widget>("details");
};
