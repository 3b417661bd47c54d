#pragma once

// The types of cricket that headers of all floors name, often without more of them.

class Innings;
class Player;
class Team;
struct GameMode;
struct Over;

namespace Kova::Core::Common {
struct BallChar;
struct PlayerData;
struct PlayerInfo;
}  // namespace Kova::Core::Common
