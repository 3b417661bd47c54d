#pragma once

#include <vector>

#include "cards/squad/player_card_ui.hpp"
#include "engine/component.hpp"
#include "engine/single.hpp"

class PlayingXI;

/// The card of one cricketer in the saved eleven.
class CurrentPlayingXICards : public engine::Component {
 public:
  /// Shows the card. `AssignCaptain` adds the captain's mark.
  void SetOrRefreshPlayerCardData(const Card& card);
  void AssignCaptain() { tile.captainMark.show(); }

 private:
  PlayerCardUI& tile = object.component<PlayerCardUI>();
};

/// The saved eleven, in batting order.
class CurrentPlayingXICardManager : public engine::Single<CurrentPlayingXICardManager> {
 public:
  std::vector<CurrentPlayingXICards*> cards() const { return object.allBelow<CurrentPlayingXICards>(); }
  void show(const PlayingXI& eleven);
};
