#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/event.hpp"
#include "engine/ui/controls.hpp"
#include "pvp/dashboard/team/card_ui.hpp"
#include "pvp/dashboard/team/team_draft.hpp"

/// The eleven by its roles. Each role has as many places as men, and the free ones lie where men are lacking.
class CardElement : public engine::Component {
 public:
  /// With the role of the place.
  engine::Event<const std::string&> placePressed;

  void loadTeamData(const TeamDraft& draft);
  /// For each role that is out of its limits.
  void EnableWarnningPopup(const TeamDraft& draft);
  void DisableWarnningPopup();

 private:
  void start() override;
  void UpdatePlayerSelectedCount(const PlayingXI& eleven);

  /// Of each place.
  std::vector<std::string> placeRoles;
  // In the order of the roles.
  std::vector<engine::ui::Text*> roleCounts = widgets<engine::ui::Text>("roleCount");
  std::vector<engine::ui::Widget*> warnings = widgets<engine::ui::Widget>("warning");
  engine::ui::Button& orderButton = widget<engine::ui::Button>("orderButton");
  engine::ui::Button& captainButton = widget<engine::ui::Button>("captainButton");
};
