#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Shows the trophy and the tickets that the tournament is played for.
class TournamentPreResultScreen : public engine::Component {
 private:
  void start() override;

  engine::ui::Image& tournamentImage = widget<engine::ui::Image>("tournamentImage");
  engine::ui::Text& tournamentName = widget<engine::ui::Text>("tournamentName");
  engine::ui::Text& ticketRewards = widget<engine::ui::Text>("ticketRewards");
};
