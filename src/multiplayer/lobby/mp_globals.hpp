#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/single.hpp"
#include "engine/ui/sprite.hpp"
#include "multiplayer/lobby/screen_base.hpp"

enum class MpScreenNames;

namespace Kova::Multiplayer {

class MPMatchMakingScreen;
class MPPlayerReadyStatus;

/// The lobby of the realtime matches: which of its screens is shown, and hears what arrives.
class MPGlobals : public engine::Single<MPGlobals> {
 public:
  // Panel 0: the mode, 1: the overs, 2: the search.
  static void SetMatchMaking(bool active, int panel);
  static void SetTeamSelection(bool active);
  static void SetTeamEdit(bool active);
  static void SetStadiumSelection(bool active);
  static void SetReconnection(bool active);

  static engine::ui::Sprite GetLocalPlayerSprite();
  /// One of those under "profile pics/"; the first of them where there is none of that name.
  static engine::ui::Sprite GetBotPics(std::string_view name);

  /// Others can come; otherwise nobody but a bot does, and no network is needed.
  static bool hasHost();
  // For the analytics: where the user is, and how he has come to his match.
  static void tellScreen(MpScreenNames screen);
  static std::string_view roomAction();

  /// The screen before the match that is shown; none before a match is made.
  ScreenBase* CurrentScreen() const { return currentScreen; }
  MPPlayerReadyStatus* m_PlayerReadyStatus = nullptr;

  /// What the search shows, in seconds.
  void SetSearchTimes(float matchMakingTime, float noMatchFoundTime);
  void QuitMatch();
  /// The back key, from the search on.
  void refuseWayBack();

 private:
  struct Message {
    /// Which it is about.
    ManagerInternalState screen;
    std::string data;
    MpState about;
    int playerno;
  };

  void wake() override;
  void start() override;

  void set(ScreenBase& screen, bool active);
  void CurrentScreenDataReceieve(std::string data, MpState about, int playerno);
  ManagerInternalState screenOf(MpState about, int playerno);
  void hear(const Message& message);
  void OnReceivedReconnectionData(std::string reconData);
  void ReconnectScreen(const MenuReconnectData& data);

  template <class Screen>
  static Screen& screen();

  MPMatchMakingScreen* m_MatchMakingScreen = nullptr;
  ScreenBase* currentScreen = nullptr;
  /// How far the lobby has come.
  ManagerInternalState reached{};
  /// For screens that are still to come here: the other device may be ahead.
  std::vector<Message> early;
  /// By player number: his squad has come.
  std::array<bool, 2> hasSquad{};
  engine::Object& noWayBack = anchor("noWayBack");
};

/// None outside the lobby.
inline ScreenBase* lobbyScreen() { return MPGlobals::instance ? MPGlobals::instance->CurrentScreen() : nullptr; }

}  // namespace Kova::Multiplayer
