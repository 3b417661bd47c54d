#include "modes/levels/level_records.hpp"

#include "engine/at.hpp"

#include <algorithm>
#include <bit>
#include <numeric>

namespace {

bool isPlayable(const StandardLevelData& level) {
  constexpr int kWickets = 10, kMostOvers = 50;
  return level.overs >= 1 && level.overs <= kMostOvers && level.currentScore >= 0 && level.wicketsLost >= 0 &&
         level.wicketsAvailable >= 1 && level.wicketsAvailable <= kWickets - level.wicketsLost &&
         level.target > level.currentScore;
}

}  // namespace

bool Objectives::isPlayable() const {
  for (std::size_t i = 1; i <= Objective.size(); ++i) {
    const ObjectiveData* level = Objective.find("level" + std::to_string(i));
    if (!level || !::isPlayable(level->objectiveDefinition)) return false;
  }
  return !Objective.empty();
}

int LevelAndTrophiesData::trophiesOf(int level) const {
  return level >= 1 && level <= std::ssize(trophies) ? engine::at(trophies, level - 1) : 0;
}

int LevelAndTrophiesData::total() const { return std::accumulate(trophies.begin(), trophies.end(), 0); }

void LevelAndTrophiesData::store(int level, int earned) {
  maxReachedLevel = std::max(maxReachedLevel, level);
  trophies.resize(std::max(trophies.size(), static_cast<std::size_t>(level)));
  int& best = engine::at(trophies, level - 1);
  best = std::max(best, earned);
}

int LevelAndTrophiesData::metIn(int level) const {
  if (trophiesOf(level) == 3) return 0b111;
  return level >= 1 && level <= std::ssize(objectivesMet) ? engine::at(objectivesMet, level - 1) : 0;
}

void LevelAndTrophiesData::storeMet(int level, int objectives) {
  objectivesMet.resize(std::max(objectivesMet.size(), static_cast<std::size_t>(level)));
  int& best = engine::at(objectivesMet, level - 1);
  if (std::popcount(static_cast<unsigned>(objectives)) > std::popcount(static_cast<unsigned>(best))) best = objectives;
}
