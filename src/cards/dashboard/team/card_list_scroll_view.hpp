#pragma once

#include <string>
#include <string_view>

#include "cards/squad/playing_xi.hpp"
#include "engine/component.hpp"
#include "engine/ui/lists.hpp"
#include "teams/card.hpp"

/// A card that can be picked, and turned over to see what the cricketer can do.
class CardSelection : public engine::Component {
 public:
  void show(const Card& card);
  void infoBttnOnClick() { turnOver(frontSide, backSide); }
  void onInfoBackBttnClick() { turnOver(backSide, frontSide); }

 private:
  static void turnOver(engine::ui::Widget& from, engine::ui::Widget& to);

  engine::ui::Widget& frontSide = widget<engine::ui::Widget>("frontSide");
  engine::ui::Widget& backSide = widget<engine::ui::Widget>("backSide");
  engine::ui::Text& backPlayername = widget<engine::ui::Text>("backPlayername");
  engine::ui::Text& backPlayerStyle = widget<engine::ui::Text>("backPlayerStyle");
  /// In this order: batting accuracy and power, bowling accuracy and speed.
  std::vector<engine::ui::Text*> figures = widgets<engine::ui::Text>("figure");
};

/// The player's cards of one role, from which he picks those who play.
class CardListScrollView : public engine::Component {
 public:
  /// Shows the cards of `role`. Those who are in the eleven `now` are picked already.
  void createCardView(std::string_view role, const PlayingXI& now);
  /// The eleven with the picks that have been made so far.
  const PlayingXI& eleven() const { return eleven_; }

 private:
  void changeSelectState(std::string_view keyname);
  void refresh();

  engine::ui::Scroll& gridLayout = widget<engine::ui::Scroll>("gridLayout");
  engine::ui::Image& roleImage = widget<engine::ui::Image>("roleImage");
  engine::ui::Text& selectedCountText = widget<engine::ui::Text>("selectedCountText");
  std::string role_;
  PlayingXI eleven_;
};
