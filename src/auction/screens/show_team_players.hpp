#pragma once

#include <array>
#include <string>

#include "auction/data_holder.hpp"
#include "engine/component.hpp"
#include "engine/ui/lists.hpp"

namespace VazAuction {

/// Shows one squad at a time, with a column for each role. The user's own comes first.
class ShowTeamPlayers : public engine::Component {
 public:
  void ShowTeamPanel(const std::string& code);
  void GetkeyNames();
  void leave();

 private:
  void wake() override;
  void enable() override;

  engine::ui::Stack& tabs = widget<engine::ui::Stack>("tabs");
  Text& teamName = widget<Text>("title");
  Text& squadSize = widget<Text>("squadSize");
  Button& backbutton = widget<Button>("back");
  /// Shown in place of the back button where there is no way back.
  Image& mark = widget<Image>("mark");
  Button& next = widget<Button>("next");
  Button& pause = widget<Button>("pauseButton");
  std::array<Scroll*, kRoles> columns{&widget<Scroll>("BatPanel"), &widget<Scroll>("ballPanel"),
                                      &widget<Scroll>("AllRound"), &widget<Scroll>("wicketPanel")};
};

}  // namespace VazAuction
