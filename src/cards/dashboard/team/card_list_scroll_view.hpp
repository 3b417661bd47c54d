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
  static void turnOver(Widget& from, Widget& to);

  Widget& frontSide = widget<Widget>("frontSide");
  Widget& backSide = widget<Widget>("backSide");
  Text& backPlayername = widget<Text>("backPlayername");
  Text& backPlayerStyle = widget<Text>("backPlayerStyle");
  /// In this order: batting accuracy and power, bowling accuracy and speed.
  std::vector<Text*> figures = widgets<Text>("figure");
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

  Scroll& gridLayout = widget<Scroll>("gridLayout");
  Image& roleImage = widget<Image>("roleImage");
  Text& selectedCountText = widget<Text>("selectedCountText");
  std::string role_;
  PlayingXI eleven_;
};
