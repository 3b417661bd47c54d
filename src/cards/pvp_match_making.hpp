#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "cards/card_records.hpp"
#include "core/forward.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The search for an opponent, with its countdown. Once there is one it sets up the match. The screen exists in the
/// menu, and in the match's scene for the match after this one.
class PvPMatchMaking : public engine::Single<PvPMatchMaking> {
 public:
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

  Button& nextButton = widget<Button>("nextButton");
  Widget& questionMark = widget<Widget>("questionMark");
  Widget& searchingText = widget<Widget>("searchingText");
  Widget& bgTimer = widget<Widget>("bgTimer");
  Widget& starBurst = widget<Widget>("starBurst");
  Image& parentProfileUser = widget<Image>("parentProfileUser");
  Image& parentProfileOppo = widget<Image>("parentProfileOppo");
  Image& imageFill = widget<Image>("imageFill");
  Text& userNameText = widget<Text>("userNameText");
  Text& oppoNameText = widget<Text>("oppoNameText");
  Text& timerText = widget<Text>("timerText");
  Text& overText = widget<Text>("overText");
  Text& noOfUserStars = widget<Text>("noOfUserStars");
  Text& nofOfOppoStars = widget<Text>("nofOfOppoStars");

  engine::Ref<engine::Object> cameFrom;
  engine::RoutineHandle request;
  float totalTime = 0;
};
