#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "modes/tournament/formats/tournament_base.hpp"

struct TournamentConfig;

namespace Kova::Tournament {

/// Creates tournaments from a configuration or from a save.
class TournamentCreator {
 public:
  /// Chooses the format by the configuration's name. Null, with an error in the log, if there is no such format.
  static std::unique_ptr<TournamentBase> CreateTournamentInstance(const TournamentConfig& config);
  static std::unique_ptr<TournamentBase> Create(const TournamentFormat& format, const TournamentConfig& config);
  /// Writes a tournament as the text of a save, in which every object and every list names its type.
  static std::string SaveCurrentTournament(const TournamentBase& currentTournament);
  /// Null if the text is not such a save.
  static std::unique_ptr<TournamentBase> LoadSavedTournament(std::string_view data);
};

}  // namespace Kova::Tournament
