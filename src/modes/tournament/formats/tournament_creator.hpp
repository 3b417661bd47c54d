#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "modes/tournament/formats/tournament_base.hpp"

struct TournamentConfig;

namespace Kova::Tournament {

/// Makes tournaments, from a configuration or from their save.
class TournamentCreator {
 public:
  /// By the name of its format; none, and an error in the log, where there is no such format.
  static std::unique_ptr<TournamentBase> CreateTournamentInstance(const TournamentConfig& config);
  static std::unique_ptr<TournamentBase> Create(const TournamentFormat& format, const TournamentConfig& config);
  /// The text of a save: every object and every list says of which type it is.
  static std::string SaveCurrentTournament(const TournamentBase& currentTournament);
  /// None where the text is not such a save.
  static std::unique_ptr<TournamentBase> LoadSavedTournament(std::string_view data);
};

}  // namespace Kova::Tournament
