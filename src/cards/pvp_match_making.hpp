#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "cards/card_records.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

class Team;

/// The search for an opponent, with its countdown. Once there is one it sets up the match. The screen exists in the
/// menu, and in the match's scene for the match after this one.
class PvPMatchMaking : public engine::Single<PvPMatchMaking> {
 public:
  using Widget = engine::ui::Widget;

  static inline engine::Ref<PvPMatchMaking>& inst = instance;
  /// Returns the scene's screen, and makes it if there is none yet.
  static PvPMatchMaking& ensure();

  /// The opponent whom the server has found; empty while there is none.
  std::optional<MatchMakingInfo> matchmaking;
  /// How often the player may search again after a time-out.
  int noOfRetries = kRetries;

  void enableMatchscreen();
  void OnNextButtonClick();
  void CancelBtn();
  /// Sets the countdown to five seconds.
  void OnnextBtn();
  /// Shows the overs of the coming match, and both players' stars.
  void ShowBottomBar();
  /// Returns an empty card if the opponent has none of this cricketer.
  Card getPlayerCardFromKeynameFromOppoCardCollection(std::string_view keyname) const;
  /// Builds the opponent's side. Returns null if his eleven cannot play.
  static std::shared_ptr<Team> oppocreateTeam(const Strategy& strategy, const UserProfile& oppoProfile,
                                              const std::string& picture);
  /// Ends the search, and returns to the screen from which it was started.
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
