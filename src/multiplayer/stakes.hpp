#pragma once

/// The entry fees of both players. The winner gets them; without a winner each player gets his own back. 0 for a match
/// with a friend.
namespace Kova::Multiplayer::stakes {

int prize();
/// Pays the result out. To be called as soon as the result is known; only the first call in a match counts. The loser
/// gets nothing.
void payOut(bool isWin, bool isTie);

}  // namespace Kova::Multiplayer::stakes
