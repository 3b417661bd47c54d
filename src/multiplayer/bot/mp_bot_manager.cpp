#include "multiplayer/bot/mp_bot_manager.hpp"

#include "multiplayer/bot/mp_player_bot.hpp"

namespace Kova::Multiplayer {

BotLibrary BotLibrary::ImportSetBots() { return {}; }

MPBotManager::MPBotManager(MpManager& session) : session_(session), library_(BotLibrary::ImportSetBots()) {
  instance = this;
}
MPBotManager::~MPBotManager() { instance = nullptr; }
void MPBotManager::SetBots(int /*number*/) {}
void MPBotManager::StartUmpireCoroutine() {}
void MPBotManager::BowlerChanged() {}

MPPlayerBot::MPPlayerBot(const MPBotProfile& profile)
    : MPPlayerBase(profile.name, profile.userID, profile.profilePic), preferedTeam(profile.teamPreference) {}
MPPlayerBot::~MPPlayerBot() = default;
void MPPlayerBot::RpcSendData(std::string_view /*text*/, MpState /*tag*/) {}
void MPPlayerBot::UpdateMatchHistory(int /*matchResult*/) {}

}  // namespace Kova::Multiplayer
