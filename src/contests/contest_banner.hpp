#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Shows the campaign in the opening of a contest's match.
class ContestBanner : public engine::Component {
 private:
  void enable() override;

  Widget& ZCLParent = widget<Widget>("ZCLParent");
  Text& campaign = widget<Text>("campaign");
};
