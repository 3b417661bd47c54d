#include "multiplayer/lobby/mp_reconnect_screen.hpp"

#include "core/dialogs/modal_panel.hpp"
#include "engine/dates.hpp"
#include "engine/preferences.hpp"
#include "engine/time.hpp"
#include "multiplayer/lobby/mp_globals.hpp"
#include "multiplayer/mp_manager.hpp"

using Kova::Multiplayer::MPReconnectScreen;

ENGINE_COMPONENT(MPReconnectScreen, ACTIONS(Reconnect, close))
ENGINE_COMPONENT(MPMenu)

namespace {

constexpr int kSecondsToReturn = 180;

/// True if it is too late to return to the match. An unreadable time counts as too late.
bool isExpired() {
  const std::string when = engine::preferences::getText("SessionDisconnectTime");
  const auto left = engine::dates::parse(when, Kova::Multiplayer::kDisconnectTimeForm);
  return !left || engine::time::localTicks() - *left >= kSecondsToReturn * engine::dates::kTicksPerSecond;
}

}  // namespace

void MPReconnectScreen::Reconnect() {
  object.hide();
  if (!isExpired()) return Kova::Multiplayer::MpManager::instance->ReconnectToServer();
  Kova::Multiplayer::MPGlobals::SetMatchMaking(true, 1);
  ModalPanel::Instance().Toast(
      "Session Expired", "Can not connect a session after 3 minutes or more of disconnection",
      [] { ModalPanel::Instance().ClosePanel(); }, "MatchMaking");
}
