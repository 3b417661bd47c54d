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
  engine::ui::Text& teamName = widget<engine::ui::Text>("title");
  engine::ui::Text& squadSize = widget<engine::ui::Text>("squadSize");
  engine::ui::Button& backbutton = widget<engine::ui::Button>("back");
  /// Shown in place of the back button where there is no way back.
  engine::ui::Image& mark = widget<engine::ui::Image>("mark");
  engine::ui::Button& next = widget<engine::ui::Button>("next");
  engine::ui::Button& pause = widget<engine::ui::Button>("pauseButton");
  std::array<engine::ui::Scroll*, kRoles> columns{
      &widget<engine::ui::Scroll>("BatPanel"), &widget<engine::ui::Scroll>("ballPanel"),
      &widget<engine::ui::Scroll>("AllRound"), &widget<engine::ui::Scroll>("wicketPanel")};
};

}  // namespace VazAuction
