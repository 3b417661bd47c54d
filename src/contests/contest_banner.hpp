#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Shows the campaign in the opening of a contest's match.
class ContestBanner : public engine::Component {
 private:
  void enable() override;

  engine::ui::Widget& ZCLParent = widget<engine::ui::Widget>("ZCLParent");
  engine::ui::Text& campaign = widget<engine::ui::Text>("campaign");
};
