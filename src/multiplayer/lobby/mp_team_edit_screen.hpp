#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"
#include "multiplayer/lobby/screen_base.hpp"

class EditSquadHandler;
class Team;

namespace Kova::Multiplayer {

/// Who plays for a side, by the keys of the players, in batting order.
struct CustomTeam {
  std::string captainname;
  std::vector<std::string> playerKeyNames;
  std::string teamType;
  std::string keeper;
  FIELDS(captainname, playerKeyNames, teamType, keeper)
};

/// Each player makes up the eleven of his side.
class MPTeamEditScreen : public ScreenBase {
 public:
  MPTeamEditScreen() : ScreenBase(ManagerInternalState::TeamEdit, "TeamEdit") {}

  void OnDataReceived(const std::string& data, MpState state, int playerno) override;
  void SendData(const std::string& data, MpState state) override;
  void Show() override;
  void OnTimeLimitExpire() override;
  void OnReconnect(const MenuReconnectData& data) override;

  void OnTeamConfirm(const Team& team) { sendTeam(CreateCustomTeam(team)); }
  void ReconnectToScreen(const std::string& yourTeam, const std::string& oppTeam, int timeLeft);
  static CustomTeam CreateCustomTeam(const Team& team);
  /// 0: the user's, 1: the opponent's.
  static Team& GetMatchTeam(int i);

 private:
  void update() override;

  void ShowEditSquadScreen();
  /// Once: what a player has said stays.
  void sendTeam(const CustomTeam& team);

  EditSquadHandler* editSquadHandler = nullptr;
  bool isSent = false;
};

}  // namespace Kova::Multiplayer
