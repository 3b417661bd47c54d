#include "cards/dashboard/team/card_list_scroll_view.hpp"

#include <array>
#include <cmath>

#include "cards/card_side.hpp"
#include "cards/dashboard/team/team_draft.hpp"
#include "cards/pvp_manager.hpp"
#include "cards/squad/player_card_ui.hpp"
#include "core/dialogs/modal_panel.hpp"
#include "core/game_utility.hpp"
#include "engine/scene.hpp"
#include "engine/ui/tween.hpp"
#include "shell/widgets/widgets_below.hpp"
#include "teams/player_info.hpp"
#include "teams/player_role_sprite_util.hpp"

ENGINE_COMPONENT(CardSelection, ACTIONS(infoBttnOnClick, onInfoBackBttnClick))
ENGINE_COMPONENT(CardListScrollView)

void CardSelection::turnOver(engine::ui::Widget& from, engine::ui::Widget& to) {
  constexpr float kEdgeOn = 0.14f;  // seconds until the front side is out of sight
  GameUtility::playButtonSound();
  engine::ui::hideWith(from, "turnAway");
  to.show();
  engine::ui::play(to, "turnOver", kEdgeOn);
}

void CardSelection::show(const Card& card) {
  object.getBelow<PlayerCardUI>()->RefreshCard(card);
  const auto man = PvPManager::getPlayerInfoFromCard(card);
  if (!man) return;
  backPlayername.text = PvPManager::GetCurrentPlayerShortName(card.keyname);
  backPlayerStyle.text = man->isRightHanded ? "RHB" : "LHB";
  const PlayerPoints points(card, *man);
  const std::array values{points.battingAccuracy, points.maxPower * 100, points.bowlingAccuracy,
                          points.maxBowlingSpeed};
  for (std::size_t i = 0; i < values.size(); ++i) figures.at(i)->text = std::to_string(std::lrint(values.at(i)));
}

void CardListScrollView::createCardView(std::string_view role, const PlayingXI& now) {
  role_ = role;
  eleven_ = now;
  roleImage.sprite = PlayerRoleSpriteUtil::getSprite(role_);
  destroyChildren(gridLayout);
  for (const Card& card : PvPManager::instance->cardCollection.cards) {
    if (PvPManager::GetCurrentPlayerType(card.keyname) != role) continue;
    engine::Object& item = engine::build("card_selection", gridLayout);
    item.component<CardSelection>().show(card);
    PlayerCardUI& tile = *item.getBelow<PlayerCardUI>();
    tile.button.interactable = true;
    for (engine::ui::Button* button : {&tile.button, &tile.addRemove})
      button->pressed.join(*this, [this, keyname = card.keyname] { changeSelectState(keyname); });
  }
  gridLayout.setPosition(0);
  refresh();
}

void CardListScrollView::changeSelectState(std::string_view keyname) {
  GameUtility::playButtonSound();
  if (eleven_.has(keyname)) {
    eleven_.remove(keyname);
  } else if (const auto refusal = eleven_.noPlaceFor(keyname)) {
    ModalPanel::Instance().Alert(refusal->title, refusal->text, {});
  } else {
    eleven_.add(keyname);
  }
  refresh();
}

void CardListScrollView::refresh() {
  for (PlayerCardUI* tile : gridLayout.allBelow<PlayerCardUI>()) {
    tile->button.selected = eleven_.has(tile->card().keyname);
    tile->ChangeCardAddRemoveImage(tile->button.selected);
  }
  selectedCountText.text = roleCounter(eleven_, role_);
}
