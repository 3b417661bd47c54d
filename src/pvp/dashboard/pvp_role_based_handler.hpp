#pragma once

#include <string>
#include <vector>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/lists.hpp"

/// The player's cards, a tab for each role, and what can be done with one of them.
class PvPRoleBasedhandler : public engine::Single<PvPRoleBasedhandler> {
 public:
  /// Made at first use.
  static void open();
  void InitializeAllData();
  /// Batters, bowlers, all-rounders, keepers.
  void OnClickRole(int role);
  void OnTapCardBtn(const std::string& keyname);
  void OnCrossBtn();
  void OnBackBtn();

 private:
  void wake() override;
  void enable() override { InitializeAllData(); }
  void fill();

  int role_ = 0;
  std::vector<engine::ui::Button*> clickOnRole = widgets<engine::ui::Button>("tab");
  engine::ui::Scroll& content = widget<engine::ui::Scroll>("content");
  engine::ui::Widget& nothing = widget<engine::ui::Widget>("nothing");
  engine::ui::Widget& upgradeScreen = widget<engine::ui::Widget>("details");
};
