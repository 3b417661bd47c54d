#include "cards/squad/card_details.hpp"

#include <fmt/format.h>

#include "cards/pvp_manager.hpp"
#include "cards/squad/card_figure.hpp"
#include "teams/player_info.hpp"

void CardDetails::show(const Card& shown, std::span<const int> now, std::span<const int> gained) {
  constexpr float kScale = 1.4f;  // relative to a tile
  constexpr int kTopLevel = 5;
  tile().RefreshCard(shown);
  tile().object.setLocalScale(engine::vec3(kScale));
  playerName.text = PvPManager::GetCurrentPlayerShortName(shown.keyname);
  const auto man = PvPManager::getPlayerInfoFromCard(shown);
  playerType.text = !man ? "" : man->isRightHanded ? "RHB" : "LHB";
  auto& figure = *object.getBelow<CardFigure>();
  figure.object.setShown(man != nullptr);
  if (man) figure.show(man);
  currentLevelNo.text = fmt::format("{}/{}", shown.level, kTopLevel);
  levelBar.fill = static_cast<float>(shown.level) / kTopLevel;
  for (std::size_t i = 0; i < figures.size(); ++i) {
    figures[i]->parent()->setShown(i < now.size());
    if (i < now.size()) figures[i]->text = std::to_string(now[i]);
  }
  ShowCardUpgradableValue(gained);
  CheckCardUpgrade(shown);
}

void CardDetails::ShowCardUpgradableValue(std::span<const int> gained) {
  for (std::size_t i = 0; i < gains.size(); ++i)
    gains[i]->text = i < gained.size() && gained[i] > 0 ? "+" + std::to_string(gained[i]) : "";
}

void CardDetails::CheckCardUpgrade(const Card& shown) {
  upgradeButton.setShown(shown.hasCopiesForUpgrade());
  hint.setShown(!shown.hasCopiesForUpgrade());
  hint.text = shown.isAtTopLevel()
                  ? "This card is at its last level."
                  : fmt::format("{} more of this card for the next level.", shown.copiesForUpgrade() - shown.noOfCards);
}
