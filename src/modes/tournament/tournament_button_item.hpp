#pragma once

#include "core/player/user_profile.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "modes/tournament/tournament_config.hpp"

/// The card of one tournament: its reward or price, and the user's progress.
class TournamentButtonItem : public engine::Component {
 public:
  /// True if the tournament is unlocked, or can be unlocked for tickets or coins.
  static bool canBeHad(const TournamentConfig& config);

  Button& button = dynamic_cast<Button&>(object);
  TournamentConfig tournamentConfig;
  /// The currency of `price()`.
  Currency currency = Currency::Tickets;

  void SetupButton(const TournamentConfig& config);
  bool isUnlocked() const;
  int price() const;
  std::string trophy() const { return "Tournament/" + tournamentConfig.name; }
  /// The reward for winning the tournament.
  int tickets() const;

 private:
  void wake() override;
  void showState(std::string_view text, std::string_view style, std::string_view icon);

  Text& tournamentNameText = widget<Text>("name");
  Image& trophyImage = widget<Image>("trophy");
  Widget& won = widget<Widget>("won");
  Text& rewardsTitle = widget<Text>("rewardsTitle");
  Image& rewardsIcon = widget<Image>("rewardsIcon");
  Text& rewardsInfo = widget<Text>("rewardsInfo");
  Button& unlockStatus = widget<Button>("status");
};
