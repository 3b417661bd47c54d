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
  Image& roleImage = widget<Image>("roleImage");
  Text& playerName = widget<Text>("playerName");
  Text& playerLevel = widget<Text>("playerLevel");
  Image& cardType = widget<Image>("cardType");
};
