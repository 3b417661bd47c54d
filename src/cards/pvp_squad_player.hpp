#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

class Card;

/// One row of the squads that are shown before a match.
class PvPSquadPlayer : public engine::Component {
 public:
  /// `card` may be null: then the row shows the cricketer alone.
  void RefreshCard(std::string_view keyname, std::string_view playerName, std::string_view playerRole, const Card* card,
                   bool opponent);

 private:
  engine::ui::Image& roleImage = widget<engine::ui::Image>("roleImage");
  engine::ui::Text& playerName = widget<engine::ui::Text>("playerName");
  engine::ui::Text& playerLevel = widget<engine::ui::Text>("playerLevel");
  engine::ui::Image& cardType = widget<engine::ui::Image>("cardType");
};
