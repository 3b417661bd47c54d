#include "modes/tournament/tournament_button_item.hpp"

#include <optional>

#include "core/player/game_profile_manager.hpp"
#include "economy/economy_manager.hpp"
#include "modes/tournament/tournament_handler.hpp"

ENGINE_COMPONENT(TournamentButtonItem)

namespace {

std::optional<Currency> CheckPrice(const UnlockItemData& item) {
  for (const Currency each : {Currency::Coins, Currency::Tickets})
    if (item.purchase.contains(std::string(nameOf(each)))) return each;
  return std::nullopt;
}

bool isOpen(const TournamentConfig& config) {
  const auto& user = GameProfileManager::instance->currentUser;
  return config.unlockConfigData.isUnlocked || (user && user->IsItemUnlocked(ItemType::tournaments, config.name));
}

}  // namespace

void TournamentButtonItem::wake() {
  // Besides the player's own purchase here, a login may bring a tournament that he has unlocked on another device.
  EconomyManager::instance->OnWalletUpdate.join(*this, [this](Wallet) { SetupButton(tournamentConfig); });
}

bool TournamentButtonItem::canBeHad(const TournamentConfig& config) {
  return isOpen(config) || CheckPrice(config.unlockConfigData);
}

bool TournamentButtonItem::isUnlocked() const { return isOpen(tournamentConfig); }

int TournamentButtonItem::price() const {
  return tournamentConfig.unlockConfigData.purchase.at(std::string(nameOf(currency))).price;
}

int TournamentButtonItem::tickets() const {
  return EconomyManager::instance->GetTournamentReward(tournamentConfig.name).tickets;
}

void TournamentButtonItem::SetupButton(const TournamentConfig& config) {
  tournamentConfig = config;
  tournamentNameText.text = config.name;
  trophyImage.sprite = trophy();
  currency = isUnlocked() ? Currency::Tickets : CheckPrice(config.unlockConfigData).value_or(Currency::Tickets);
  rewardsIcon.sprite = EconomyManager::GetCurrencyIcon(currency);
  rewardsTitle.text = isUnlocked() ? "REWARD -" : "COST -";
  rewardsInfo.text = " x " + std::to_string(isUnlocked() ? tickets() : price());
  trophyImage.opacity = isUnlocked() ? 1 : 0.4f;

  const bool isWon = TournamentHandler::isSaveWon(config.name);
  won.setShown(!isWon && TournamentHandler::hasWon(config.name));  // he has played it again since

  if (!isUnlocked()) return showState("UNLOCK", "stateLocked", "icon/lock");
  if (!TournamentHandler::hasSave(config.name)) return showState("PLAY", "stateTied", "icon/play");
  if (isWon) return showState("WON", "stateWon", "icon/cup");
  button.selected = true;
  showState("RESUME", "stateOpen", "icon/play");
}

void TournamentButtonItem::showState(std::string_view text, std::string_view style, std::string_view icon) {
  unlockStatus.setStyle(style);
  unlockStatus.text = text;
  unlockStatus.icon = icon;
}
