#pragma once

#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "multiplayer/lobby/screen_base.hpp"

class StadiumItem;
class StadiumSelector;

namespace Kova::Multiplayer {

/// Where, when and on what pitch the match is played: player 0 chooses for both.
class MPStadiumSelectionScreen : public engine::Single<MPStadiumSelectionScreen, ScreenBase> {
 public:
  MPStadiumSelectionScreen() : Single(ManagerInternalState::StadiumSelection, "StadiumSelection") {}

  void OnDataReceived(const std::string& data, MpState state, int playerno) override;
  /// Of the choices only those of player 0 go out.
  void SendData(const std::string& data, MpState state) override;
  void Show() override;
  void LockInput() override;
  void OnTimeLimitExpire() override;
  void OnReconnect(const MenuReconnectData& data) override;

  // Both devices tell of every choice, also of one that has arrived.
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
