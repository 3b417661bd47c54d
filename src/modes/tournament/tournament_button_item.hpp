#pragma once

#include "core/user_profile.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "modes/tournament/tournament_config.hpp"

/// The card of a tournament: what it pays or costs, and how far the player is in it.
class TournamentButtonItem : public engine::Component {
 public:
  /// It is open to the player, or has a price that he can pay.
  static bool canBeHad(const TournamentConfig& config);

  engine::ui::Button& button = dynamic_cast<engine::ui::Button&>(object);
  TournamentConfig tournamentConfig;
  /// In which it is paid for.
  Currency currency = Currency::Tickets;

  void SetupButton(const TournamentConfig& config);
  bool isUnlocked() const;
  int price() const;
  std::string trophy() const { return "Tournament/" + tournamentConfig.name; }
  /// For winning it.
  int tickets() const;

 private:
  void showState(std::string_view text, std::string_view style, std::string_view icon);

  engine::ui::Text& tournamentNameText = widget<engine::ui::Text>("name");
  engine::ui::Image& trophyImage = widget<engine::ui::Image>("trophy");
  engine::ui::Text& rewardsTitle = widget<engine::ui::Text>("rewardsTitle");
  engine::ui::Image& rewardsIcon = widget<engine::ui::Image>("rewardsIcon");
  engine::ui::Text& rewardsInfo = widget<engine::ui::Text>("rewardsInfo");
  engine::ui::Button& unlockStatus = widget<engine::ui::Button>("status");
};
