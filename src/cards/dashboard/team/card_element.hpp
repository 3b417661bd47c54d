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
  std::vector<Text*> roleCounts = widgets<Text>("roleCount");
  std::vector<Widget*> warnings = widgets<Widget>("warning");
  Button& orderButton = widget<Button>("orderButton");
  Button& captainButton = widget<Button>("captainButton");
};
