#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "multiplayer/lobby/screen_base.hpp"

class Team;
class TeamSelectorUI;

namespace Kova::Multiplayer {

/// The screen on which each player chooses a team and sees the other player choose.
class MPTeamSelection : public ScreenBase {
 public:
  MPTeamSelection() : ScreenBase(ManagerInternalState::TeamSelection, "TeamSelection") {}

  void OnDataReceived(const std::string& data, MpState state, int playerno) override;
  void SendData(const std::string& data, MpState state) override;
  void Show() override;
  void LockInput() override;
  void OnTimeLimitExpire() override { bothLocked() ? handOver() : LockInput(); }
  void OnReconnect(const MenuReconnectData& data) override;

  /// Confirms the user's team: the action of the "next" button.
  void Lock();
  void OnItemSelectionYourTeam();
  // Show a choice, as a position in the list of teams for realtime matches.
  void SetTeamsItemYour(int position) { setTeam(position, true); }
  void SetTeamsItemOpponent(int position) { setTeam(position, false); }
  /// The position of a team in that list; -1 if it is not there.
  int GetTeamIndexFromName(std::string_view teamId) const;
  std::string GetTeamNameFromIndex(int position) const;
  void ReconnectToScreen(std::string_view yourteam, std::string_view oppteam, int timeleft,
                         const std::array<bool, 4>& lockarray);
  /// Positions of the user's and the opponent's team.
  std::array<int, 2> getTeamIndices() const;

 private:
  void update() override;

  void GenerateView();
  void setTeam(int position, bool isOwn);
  void sendChoice();
  /// Sets the teams of the match once both players are done.
  void handOver();
  void showCaptains();

  TeamSelectorUI* teamSelector = nullptr;
  std::vector<std::shared_ptr<Team>> mpTeams;
  /// When the next choice may be sent, in game time. The player may choose faster than messages are sent; the last
  /// choice is always sent.
  double nextSend = 0;
  std::optional<int> unsentChoice;
};

}  // namespace Kova::Multiplayer
