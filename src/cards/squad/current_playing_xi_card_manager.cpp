#include "cards/squad/current_playing_xi_card_manager.hpp"

#include "cards/pvp_manager.hpp"
#include "cards/squad/playing_xi.hpp"

ENGINE_COMPONENT(CurrentPlayingXICards)
ENGINE_COMPONENT(CurrentPlayingXICardManager)

void CurrentPlayingXICards::SetOrRefreshPlayerCardData(const Card& card) {
  object.show();
  tile.RefreshCard(card);
  tile.captainMark.hide();
}

void CurrentPlayingXICardManager::show(const PlayingXI& eleven) {
  const auto& team = eleven.team();
  const auto slots = cards();
  for (std::size_t i = 0; i < slots.size(); ++i) {
    const Card* card = i < team.size() ? PvPManager::instance->findCard(team[i]) : nullptr;
    if (!card) {
      slots[i]->object.hide();
      continue;
    }
    slots[i]->SetOrRefreshPlayerCardData(*card);
    if (team[i] == eleven.captain) slots[i]->AssignCaptain();
  }
}
