#pragma once

#include <string>

#include "engine/component.hpp"
#include "engine/ui/lists.hpp"

namespace VazAuction {

/// The board of ten cards on which the user chooses his franchise.
class ChangeTeamSprite : public engine::Component {
 public:
  void SelectMyTeam(const std::string& code);

 private:
  void wake() override;
  void enable() override { AdjustSelectionSprite(); }
  void AdjustSelectionSprite();

  engine::ui::Stack& cards = widget<engine::ui::Stack>("cards");
};

}  // namespace VazAuction
