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

  engine::ui::Button& button = dynamic_cast<engine::ui::Button&>(object);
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

  engine::ui::Text& tournamentNameText = widget<engine::ui::Text>("name");
  engine::ui::Image& trophyImage = widget<engine::ui::Image>("trophy");
  engine::ui::Widget& won = widget<engine::ui::Widget>("won");
  engine::ui::Text& rewardsTitle = widget<engine::ui::Text>("rewardsTitle");
  engine::ui::Image& rewardsIcon = widget<engine::ui::Image>("rewardsIcon");
  engine::ui::Text& rewardsInfo = widget<engine::ui::Text>("rewardsInfo");
  engine::ui::Button& unlockStatus = widget<engine::ui::Button>("status");
};
