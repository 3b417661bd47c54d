#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Shows the trophy and the tickets that the tournament is played for.
class TournamentPreResultScreen : public engine::Component {
 private:
  void start() override;

  Image& tournamentImage = widget<Image>("tournamentImage");
  Text& tournamentName = widget<Text>("tournamentName");
  Text& ticketRewards = widget<Text>("ticketRewards");
};
