#pragma once

#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

namespace Kova::Multiplayer {

class MPPlayerReadyStatus;

/// Covers a match while it has to wait, and tells the reason.
class MPWaitingScreen : public engine::Component {
 public:
  void SetMessage(std::string_view msg, std::string_view header);

 private:
  Text& Header = widget<Text>("Header");
  Text& WaitMessage = widget<Text>("WaitMessage");
};

/// What a realtime match adds to the game's screen.
class MPGameSceenUI : public engine::Single<MPGameSceenUI> {
 public:
  /// The strip with both players. Never null after `wake`.
  MPPlayerReadyStatus* PlayerProfiles = nullptr;

  void OpenWaitingScreen(std::string_view message, std::string_view header);
  void CloseWaitingScreen() { WaitingScreen.hide(); }

  void forfeit();

 private:
  void wake() override;
  void update() override;

  /// One for the running match, one for waiting for the other player.
  std::vector<Widget*> forfeitButtons = widgets<Widget>("forfeitButton");
  engine::Object& WaitingScreen = anchor("waitingScreen");
};

}  // namespace Kova::Multiplayer
