#pragma once

#include <string>
#include <vector>

#include "cards/dashboard/team/card_ui.hpp"
#include "cards/dashboard/team/team_draft.hpp"
#include "engine/component.hpp"
#include "engine/event.hpp"
#include "engine/ui/controls.hpp"

/// The eleven, grouped by role. Each role has as many places as it has players; free places are added to the roles that
/// lack some.
class CardElement : public engine::Component {
 public:
  /// Raised with the role of the place that was pressed.
  engine::Event<const std::string&> placePressed;

  void loadTeamData(const TeamDraft& draft);
  /// Shows a warning at each role that is outside its limits.
  void EnableWarnningPopup(const TeamDraft& draft);
  void DisableWarnningPopup();

 private:
  void start() override;
  void UpdatePlayerSelectedCount(const PlayingXI& eleven);

  /// The role of each place.
  std::vector<std::string> placeRoles;
  // One for each role, in the order of `kRolesInOrder`.
  std::vector<engine::ui::Text*> roleCounts = widgets<engine::ui::Text>("roleCount");
  std::vector<engine::ui::Widget*> warnings = widgets<engine::ui::Widget>("warning");
  engine::ui::Button& orderButton = widget<engine::ui::Button>("orderButton");
  engine::ui::Button& captainButton = widget<engine::ui::Button>("captainButton");
};
