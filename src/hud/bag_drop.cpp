#include "hud/bag_drop.hpp"

#include <fmt/format.h>

#include <array>

#include "core/game_profile_manager.hpp"
#include "core/modal_panel.hpp"
#include "engine/random.hpp"
#include "engine/text.hpp"
#include "hud/match_summary.hpp"
#include "pvp/bags.hpp"
#include "pvp/card_mode_config.hpp"
#include "pvp/pvp_manager.hpp"

namespace {

using Action = std::function<void()>;

void claim(CricketBagIds bag, const Action& discarded, const Action& leave) {
  PVPBagsManager& bags = *PVPBagsManager::instance;
  if (bags.SlotOpenForEntry(bag)) return bags.AddBag(bag);
  const auto unlock = [bag, leave] {
    PVPBagsManager::instance->isThereAnyOfferForBags = true;
    PVPBagsManager::instance->offerBagType = bag;
    leave();
  };
  ModalPanel::Instance().Choice(fmt::format("Slot for {} is already full. \nUnlock both bags with tickets.",
                                            engine::text::upper(BagDrop::nameOf(bag))),
                                "SLOT FULL", unlock, discarded, "UNLOCK", "CANCEL");
}

}  // namespace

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
        kQuestions.at(static_cast<std::size_t>(bag)), "CONGRATULATIONS", [=] { claim(bag, discarded, leave); },
        discarded, "CLAIM", "DISCARD");
  });
}
