#include "cards/dashboard/team/order_board.hpp"

#include <algorithm>
#include <utility>

#include "core/game_utility.hpp"
#include "engine/ui/tween.hpp"

ENGINE_COMPONENT(BattingOrder)
ENGINE_COMPONENT(BowlingOrder)

void OrderBoard::start() {
  for (CardUI* card : cards()) card->pressed.join(*this, [this, card] { choose(card->keyName()); });
}

void OrderBoard::show(TeamDraft& draft) {
  draft_ = &draft;
  firstPlayerName.clear();
  resetBlowAnimation();
  refreshOrder();
}

void OrderBoard::refreshOrder() {
  const std::vector<std::string>& order = orderOf(*draft_);
  std::vector<std::string> shown = order;
  for (const std::string& keyname : draft_->team)
    if (std::ranges::find(order, keyname) == order.end()) shown.push_back(keyname);
  const auto places = cards();
  for (std::size_t i = 0; i < places.size() && i < shown.size(); ++i) {
    const bool isFirst = shown[i] == firstPlayerName, isGhost = i >= order.size();
    places[i]->show(shown[i], shown[i] == draft_->captain);
    places[i]->showOrder(isGhost ? "-" : std::to_string(i + 1));
    places[i]->highLight(isFirst);
    places[i]->selectionGlow.setShown(!firstPlayerName.empty() && !isFirst && !isGhost);
  }
}

void OrderBoard::choose(const std::string& keyname) {
  GameUtility::playButtonSound();
  if (firstPlayerName.empty()) {
    firstPlayerName = keyname;
    return refreshOrder();
  }
  const std::string first = std::exchange(firstPlayerName, {});
  if (first == keyname) return refreshOrder();
  SwapKeyName(first, std::string(keyname));
}

void OrderBoard::SwapKeyName(const std::string& one, const std::string& other) {
  std::vector<std::string>& order = orderOf(*draft_);
  std::iter_swap(std::ranges::find(order, one), std::ranges::find(order, other));
  refreshOrder();
  blowEffectAnimation(one, other);
}

void OrderBoard::blowEffectAnimation(const std::string& one, const std::string& other) {
  constexpr float kEffect = 1.7f;  // seconds
  resetBlowAnimation();
  for (CardUI* card : cards()) {
    if (card->keyName() != one && card->keyName() != other) continue;
    card->blow.show();
    engine::ui::play(dynamic_cast<engine::ui::Widget&>(card->object), "pop");
  }
  effect = later(kEffect, [this] { resetBlowAnimation(); });
}

void OrderBoard::resetBlowAnimation() {
  effect.stop();
  for (CardUI* card : cards()) card->blow.hide();
}
