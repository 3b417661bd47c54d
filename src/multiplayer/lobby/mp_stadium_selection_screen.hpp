#pragma once

#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "multiplayer/lobby/screen_base.hpp"

class StadiumItem;
class StadiumSelector;

namespace Kova::Multiplayer {

/// The screen on which player 0 chooses stadium, time of day and pitch for both.
class MPStadiumSelectionScreen : public engine::Single<MPStadiumSelectionScreen, ScreenBase> {
 public:
  MPStadiumSelectionScreen() : Single(ManagerInternalState::StadiumSelection, "StadiumSelection") {}

  void OnDataReceived(const std::string& data, MpState state, int playerno) override;
  /// Sends a message; choices are only sent by player 0.
  void SendData(const std::string& data, MpState state) override;
  void Show() override;
  void LockInput() override;
  void OnTimeLimitExpire() override;
  void OnReconnect(const MenuReconnectData& data) override;

  // Called on both devices for every choice, also for one that has arrived from the other device.
  void OnSelectStadium(StadiumItem& item);
  void OnSetPitchCondition(int position);
  void OnSetDNMode(int position);
  void OnClickNext();
  void ReconnectToScreen(int pitchindex, int matchTimeindex, std::string_view stadiumid);
  void LoadToMainGame();

 private:
  void update() override;

  void GenerateView();
  void pressOption(std::string_view row, int position);

  StadiumSelector* selector = nullptr;
  bool isHandedOver = false;
};

}  // namespace Kova::Multiplayer
