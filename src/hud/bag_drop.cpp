#include "hud/bag_drop.hpp"

#include <array>

#include "core/game_profile_manager.hpp"
#include "core/modal_panel.hpp"
#include "engine/random.hpp"
#include "hud/match_summary.hpp"
#include "pvp/bags.hpp"
#include "pvp/card_mode_config.hpp"
#include "pvp/pvp_manager.hpp"

using Action = std::function<void()>;

const char* BagDrop::nameOf(CricketBagIds bag) {
  return std::array{"probag", "championbag", "starbag", "none"}.at(static_cast<std::size_t>(bag));
}

CricketBagIds BagDrop::roll() {
  using enum CricketBagIds;
  const CardModeConfig& config = CardModeConfig::get();
  if (!PvPManager::instance->IsCardCollectionFetched() || GameProfileManager::instance->currentUser->IsOrphanUser())
    return none;
  engine::Random& random = engine::looseRandom();
  if (random.value() < 1 - static_cast<float>(config.bagdropProbability) / 100) return none;
  if (MatchSummary::GetWinningStreak() < config.bagdropWinningStreak) return none;

  const float drawn = random.value() * 100;
  if (drawn <= config.proBagProbability) return probag;
  return drawn <= config.proBagProbability + config.championBagProbability ? championbag : starbag;
}

void BagDrop::offer(CricketBagIds bag, const Action& discarded, const Action& leave) {
  static constexpr std::array kQuestions{"You won a Pro Bag", "You won a Champion Bag", "You won a Star Bag"};
  const PVPBagsManager& bags = *PVPBagsManager::instance;
  AnalyticsEventSystem::KovaCareer_BagDrop(bag, bags.isProSlotOpen(), bags.isChampSlotOpen(), bags.isStarSlotOpen());
  ModalPanel::whenFree(*MatchSummary::ms, [=] {
    ModalPanel::Instance().Choice(
        kQuestions.at(static_cast<std::size_t>(bag)), "CONGRATULATIONS",
        [=] { PVPBagsManager::instance->CheckAndAddbagInTheSlot(bag, leave, discarded); }, discarded, "CLAIM",
        "DISCARD");
  });
}
