#include "multiplayer/lobby/screen_base.hpp"

#include "engine/at.hpp"
#include "engine/ui/controls.hpp"
#include "multiplayer/lobby/mp_globals.hpp"
#include "multiplayer/mp_manager.hpp"
#include "multiplayer/mp_player_ready_status.hpp"

namespace Kova::Multiplayer {

void ScreenBase::LockInput() {
  if (!std::exchange(isLocking, true)) SendData("True", MpState::Locked);
}

void ScreenBase::close(engine::Object& selector) {
  dynamic_cast<engine::ui::Widget&>(selector).touchable = false;
  dynamic_cast<engine::ui::Button&>(selector.need("next")).interactable = false;
}

void ScreenBase::lock(int playerno) {
  engine::at(locks, playerno) = true;
  MpManager::instance->reconData.Lock(playerno);
  MPGlobals::instance->m_PlayerReadyStatus->UpdateState();
}

void ScreenBase::goOnTo(ManagerInternalState next) {
  MenuReconnectData& record = MpManager::instance->reconData;
  record.Unlock();
  record.currentstate = next;
}

}  // namespace Kova::Multiplayer
