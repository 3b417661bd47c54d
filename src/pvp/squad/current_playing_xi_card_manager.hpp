#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "pvp/squad/player_card_ui.hpp"

class PlayingXI;

/// One man of the eleven that the player has saved, by his card.
class CurrentPlayingXICards : public engine::Component {
 public:
  /// Without the captain's mark.
  void SetOrRefreshPlayerCardData(const Card& card);
  void AssignCaptain() { tile.captainMark.show(); }

 private:
  PlayerCardUI& tile = object.component<PlayerCardUI>();
};

/// The eleven that the player has saved, from the first to bat.
class CurrentPlayingXICardManager : public engine::Single<CurrentPlayingXICardManager> {
 public:
  std::vector<CurrentPlayingXICards*> cards() const { return object.allBelow<CurrentPlayingXICards>(); }
  void show(const PlayingXI& eleven);
};
