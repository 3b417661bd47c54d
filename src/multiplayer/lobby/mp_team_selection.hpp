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

/// Each player chooses his side, and sees the other one choose.
class MPTeamSelection : public ScreenBase {
 public:
  MPTeamSelection() : ScreenBase(ManagerInternalState::TeamSelection, "TeamSelection") {}

  void OnDataReceived(const std::string& data, MpState state, int playerno) override;
  void SendData(const std::string& data, MpState state) override;
  void Show() override;
  void LockInput() override;
  void OnTimeLimitExpire() override;
  void OnReconnect(const MenuReconnectData& data) override;

  /// The button that leads on.
  void Lock();
  void OnItemSelectionYourTeam();
  // Positions in the realtime list of teams.
  void SetTeamsItemYour(int position) { setTeam(position, true); }
  void SetTeamsItemOpponent(int position) { setTeam(position, false); }
  /// -1 where there is none.
  int GetTeamIndexFromName(std::string_view teamId) const;
  std::string GetTeamNameFromIndex(int position) const;
  void ReconnectToScreen(std::string_view yourteam, std::string_view oppteam, int timeleft,
                         const std::array<bool, 4>& lockarray);
  /// The user's and the opponent's.
  std::array<int, 2> getTeamIndices() const;

 private:
  void update() override;

  void GenerateView();
  void setTeam(int position, bool isOwn);
  void sendChoice();
  /// Both are done: the match gets its sides.
  void handOver();
  void showCaptains();

  TeamSelectorUI* teamSelector = nullptr;
  std::vector<std::shared_ptr<Team>> mpTeams;
  /// On the game's clock. Choices may follow each other faster than they are sent; the last one always goes out.
  double nextSend = 0;
  std::optional<int> unsentChoice;
};

}  // namespace Kova::Multiplayer
