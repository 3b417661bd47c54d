#include "cards/bags/bag_drop.hpp"

#include <fmt/format.h>

#include <numeric>

#include "cards/bags.hpp"
#include "cards/card_mode_config.hpp"
#include "cards/pvp_manager.hpp"
#include "core/analytics/analytics_event_system.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/player/game_profile_manager.hpp"
#include "engine/random.hpp"
#include "hud/match_summary.hpp"

CricketBagIds BagDrop::roll() {
  const CardModeConfig& config = CardModeConfig::get();
  if (!PvPManager::instance->IsCardCollectionFetched() || GameProfileManager::instance->currentUser->IsOrphanUser())
    return CricketBagIds::none;
  engine::Random& random = engine::looseRandom();
  if (random.value() < 1 - static_cast<float>(config.bagdropProbability) / 100) return CricketBagIds::none;
  if (MatchSummary::GetWinningStreak() < config.bagdropWinningStreak) return CricketBagIds::none;

  const auto shares = config.bagShares();
  float drawn = random.value() * std::accumulate(shares.begin(), shares.end(), 0.0f);
  std::size_t bag = 0;
  while (drawn > shares[bag] && bag + 1 < shares.size()) drawn -= shares[bag++];
  return static_cast<CricketBagIds>(bag);
}

void BagDrop::win(CricketBagIds bag) {
  PVPBagsManager& bags = *PVPBagsManager::instance;
  bags.win(bag);
  AnalyticsEventSystem::KovaCareer_BagDrop(bag, bags.isProSlotOpen(), bags.isChampSlotOpen(), bags.isStarSlotOpen());
}

void BagDrop::offer(engine::Target& asking, CricketBagIds bag, const Action& discarded, const Action& leave) {
  win(bag);
  ModalPanel::whenSeen(asking, [=, owner = engine::Ref(asking)] { ask(*owner, bag, discarded, leave); });
}

void BagDrop::ask(engine::Target& asking, CricketBagIds bag, const Action& discarded, const Action& leave,
                  const Action& claimed) {
  const auto claim = [=] {
    PVPBagsManager& bags = *PVPBagsManager::instance;
    if (!bags.isUnanswered(bag)) return;  // another player has signed in
    const bool hasRoom = bags.SlotOpenForEntry(bag);
    bags.CheckAndAddbagInTheSlot(bag, leave, discarded);
    if (hasRoom && claimed) claimed();
  };
  const auto discard = [=] {
    PVPBagsManager::instance->discard(bag);
    discarded();
  };
  ModalPanel::whenFree(asking, [=] {
    if (!PVPBagsManager::instance->isUnanswered(bag)) return;  // the player has answered meanwhile
    ModalPanel::Instance().Prize(fmt::format("You won a {}", kindOf(bag).name), "CONGRATULATIONS", claim, discard,
                                 "CLAIM", "DISCARD");
  });
}
