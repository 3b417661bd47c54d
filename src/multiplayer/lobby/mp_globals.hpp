#pragma once

#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/sprite.hpp"
#include "multiplayer/lobby/screen_base.hpp"

namespace Kova::Multiplayer {

class MPPlayerReadyStatus;

/// The lobby of the realtime matches: which of its screens is shown, and hears what arrives.
class MPGlobals : public engine::Component {
 public:
  /// While the lobby's scene is open.
  static engine::Ref<MPGlobals> instance;

  // Panel 0: the mode, 1: the overs, 2: the search.
  static void SetMatchMaking(bool active, int panel);
  static void SetTeamSelection(bool active);
  static void SetTeamEdit(bool active);
  static void SetStadiumSelection(bool active);
  static void SetReconnection(bool active);

  static engine::ui::Sprite GetLocalPlayerSprite();
  static engine::ui::Sprite GetBotPics(std::string_view name);

  /// The screen before the match that is shown; none before a match is made.
  ScreenBase* CurrentScreen() const { return currentScreen; }
  MPPlayerReadyStatus* m_PlayerReadyStatus = nullptr;

  /// What the search shows, in seconds.
  void SetSearchTimes(float matchMakingTime, float noMatchFoundTime);
  void QuitMatch();
  void ShowStoreScreen(bool showCoinsTab);

 private:
  ScreenBase* currentScreen = nullptr;
};

}  // namespace Kova::Multiplayer
