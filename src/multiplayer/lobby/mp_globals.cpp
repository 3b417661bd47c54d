#include "multiplayer/lobby/mp_globals.hpp"

namespace Kova::Multiplayer {

engine::Ref<MPGlobals> MPGlobals::instance;

void MPGlobals::SetMatchMaking(bool /*active*/, int /*panel*/) {}
void MPGlobals::SetTeamSelection(bool /*active*/) {}
void MPGlobals::SetTeamEdit(bool /*active*/) {}
void MPGlobals::SetStadiumSelection(bool /*active*/) {}
void MPGlobals::SetReconnection(bool /*active*/) {}
engine::ui::Sprite MPGlobals::GetLocalPlayerSprite() { return "icon/person"; }
engine::ui::Sprite MPGlobals::GetBotPics(std::string_view /*name*/) { return "icon/person"; }
void MPGlobals::SetSearchTimes(float /*matchMakingTime*/, float /*noMatchFoundTime*/) {}
void MPGlobals::QuitMatch() {}
void MPGlobals::ShowStoreScreen(bool /*showCoinsTab*/) {}

}  // namespace Kova::Multiplayer
