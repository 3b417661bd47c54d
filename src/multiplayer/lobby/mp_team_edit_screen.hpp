#pragma once

#include <string>
#include <vector>

#include "engine/json.hpp"
#include "multiplayer/lobby/screen_base.hpp"

class EditSquadHandler;
class Team;

namespace Kova::Multiplayer {

/// The eleven of a team in batting order. Players are given by their keys.
struct CustomTeam {
  std::string captainname;
  std::vector<std::string> playerKeyNames;
  std::string teamType;
  std::string keeper;
  FIELDS(captainname, playerKeyNames, teamType, keeper)
};

/// The screen on which each player picks the eleven of his team.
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
  /// The user's team for 0, the opponent's for 1.
  static Team& GetMatchTeam(int i);

 private:
  void update() override;

  void ShowEditSquadScreen();
  /// Sends the eleven. Only the first call counts, because a sent choice is final.
  void sendTeam(const CustomTeam& team);

  EditSquadHandler* editSquadHandler = nullptr;
  bool isSent = false;
};

}  // namespace Kova::Multiplayer
