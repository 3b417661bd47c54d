#pragma once

/// What both players of a realtime match have put in: the winner gets it, and of a match without one each has his own
/// back. A friend's match has none.
namespace Kova::Multiplayer::stakes {

int prize();
/// Once a match, in the moment in which its end is clear; what tells of it comes later. Who has lost gets nothing.
void payOut(bool isWin, bool isTie);

}  // namespace Kova::Multiplayer::stakes
