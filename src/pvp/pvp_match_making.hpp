#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "pvp/card_records.hpp"

class Team;

/// Looks for an opponent while a countdown runs, and sets the match up once there is one. It shows in the menu, and in
/// the match's scene for the next match.
class PvPMatchMaking : public engine::Single<PvPMatchMaking> {
 public:
  using Widget = engine::ui::Widget;

  static inline engine::Ref<PvPMatchMaking>& inst = instance;
  /// Makes it where the scene has none yet.
  static PvPMatchMaking& ensure();

  /// What the server has found; none while nobody is.
  std::optional<MatchMakingInfo> matchmaking;
  /// Searches that are left after a time-out.
  int noOfRetries = kRetries;

  void enableMatchscreen();
  void OnNextButtonClick();
  void CancelBtn();
  /// Gives the countdown five seconds from now.
  void OnnextBtn();
  /// The coming match, and its stars.
  void ShowBottomBar();
  /// An empty one where he has none.
  Card getPlayerCardFromKeynameFromOppoCardCollection(std::string_view keyname) const;
  /// The opponent's side; none where his eleven cannot play.
  static std::shared_ptr<Team> oppocreateTeam(const Strategy& strategy, const UserProfile& oppoProfile,
                                              const std::string& picture);
  /// Back to the screen from which the search was started.
  void leave();

  Widget& matchMakingscreen = widget<Widget>("matchMakingscreen");
  Widget& pvpMatchFixtureScreen = widget<Widget>("pvpMatchFixtureScreen");

 private:
  static constexpr int kRetries = 2;

  void wake() override;
  void endForOtherPlayer();
  void GoToEditSquad();
  engine::Routine showTime();
  void searchDataOfMatchMaking();
  void ask();
  void setupOppoTeam(const MatchMakingInfo& found);
  void showOpponent();
  void EnableMatchFixtureScreen();
  void askForAnotherSearch();
  void OnRetryBtn();
  bool hasEleven();
  void setSearching(bool searching);

  engine::ui::Button& nextButton = widget<engine::ui::Button>("nextButton");
  Widget& questionMark = widget<Widget>("questionMark");
  Widget& searchingText = widget<Widget>("searchingText");
  Widget& bgTimer = widget<Widget>("bgTimer");
  Widget& starBurst = widget<Widget>("starBurst");
  engine::ui::Image& parentProfileUser = widget<engine::ui::Image>("parentProfileUser");
  engine::ui::Image& parentProfileOppo = widget<engine::ui::Image>("parentProfileOppo");
  engine::ui::Image& imageFill = widget<engine::ui::Image>("imageFill");
  engine::ui::Text& userNameText = widget<engine::ui::Text>("userNameText");
  engine::ui::Text& oppoNameText = widget<engine::ui::Text>("oppoNameText");
  engine::ui::Text& timerText = widget<engine::ui::Text>("timerText");
  engine::ui::Text& overText = widget<engine::ui::Text>("overText");
  engine::ui::Text& noOfUserStars = widget<engine::ui::Text>("noOfUserStars");
  engine::ui::Text& nofOfOppoStars = widget<engine::ui::Text>("nofOfOppoStars");

  engine::Ref<engine::Object> cameFrom;
  engine::RoutineHandle request;
  float totalTime = 0;
};
