#include "auction/game_view.hpp"

namespace VazAuction {

namespace {

Room emptyRoom;
Screens noScreens;

}  // namespace

GameView::GameView() : room(&emptyRoom), screens(&noScreens) {}

}  // namespace VazAuction
