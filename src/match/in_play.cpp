#include "match/in_play.hpp"

#include "ballplay/ball_information_holder.hpp"
#include "fielding/player.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/std_positions.hpp"
#include "match/team.hpp"
#include "multiplayer/mp_game_sequence_logic.hpp"
#include "multiplayer/mp_manager.hpp"

using Kova::Multiplayer::MpManager;

BallInformationHolder& ball() { return *BallInformationHolder::ballInfo; }
Player& striker() { return *Innings::instance->battingTeam->currentBatsman; }
Player& runner() { return *Innings::instance->battingTeam->runner; }
const StdPositions& places() { return *StdPositions::s; }

bool isTestMatch() { return Match::mmd && Match::mmd->gameMode && Match::mmd->gameMode->mode == Mode::TEST; }
bool isJoystick() { return Match::mmd->HasJoyStickControl(); }

bool userBats() { return !Innings::instance->isAIBatting; }
bool peerBats() { return Match::mmd->isMP() && !userBats() && !MpManager::isBotMatch(); }
bool batsInRealtime() {
  const Match& match = *Match::mmd;
  return match.isMP() && MpManager::instance &&
         match.MPGameSequence->IsPlayerOnBattingTeam(MpManager::instance->localPlayerIndex);
}
