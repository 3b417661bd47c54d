#include "core/my_debug.hpp"
#include "engine/json.hpp"
#include "engine/preferences.hpp"
#include "modes/championship/wtc_manager.hpp"
#include "modes/championship/wtc_screens_handler.hpp"

#include "engine/at.hpp"

namespace preferences = engine::preferences;

namespace {

std::optional<WTCTour> readTour(std::string_view text, const std::vector<std::string>& sides) {
  auto saved = engine::json::read<WTCData>(text);
  if (!saved || !saved->wtcTour.isSound(sides)) return std::nullopt;
  return std::move(saved->wtcTour);
}

std::string resetMark() { return WTCManager::key + "_reset"; }

}  // namespace

void WTCManager::loadSavedTourData() {
  if (!preferences::has(key)) return;
  auto saved = readTour(preferences::getText(key), defaultTeams);
  if (!saved) MyDebug::logError("Getting exception in json ----");
  replaceTour(std::move(saved));
}

void WTCManager::replaceTour(std::optional<WTCTour> saved) {
  isBegun_ = saved.has_value();
  wtcTour = std::move(saved).value_or(WTCTour());
  if (!hasTour()) SetSeriesData();
  // The save has it twice.
  if (Series& selected = wtcTour.selectedSeries) selected = engine::at(wtcTour.wtcSeries, selected->seriesIndex);
  if (isUserPlayingWTCMode && WTCScreensHandler::instance) WTCScreensHandler::instance->startAgain();
}

void WTCManager::saveWtcTour(bool saveToPlayGames) {
  if (!saveToPlayGames) wtcTour.hasNonSavedData = true;
  preferences::set(key, engine::json::write(WTCData{wtcTour}));
}

void WTCManager::takePlayer(std::string_view playerId) {
  const std::string own = "wtcData" + std::string(playerId);
  if (own == key) return;
  // What was begun before anybody signed in goes to the first who has none.
  if (key == "wtcData" && preferences::has(key) && !preferences::has(own)) {
    preferences::set(own, preferences::getText(key));
    preferences::remove(key);
  }
  key = own;
  if (preferences::has(key)) return loadSavedTourData();
  replaceTour(std::nullopt);
}

bool WTCManager::CheckProgressToReadOrWrite(std::string_view tourinfo) const {
  if (preferences::getInt(resetMark()) == 1) return true;
  if (!isBegun_) return false;
  const auto cloud = readTour(tourinfo, defaultTeams);
  return !cloud || wtcTour.completedMatches() >= cloud->completedMatches();
}

void WTCManager::cloudCopyMade(bool wasWritten) {
  wtcTour.hasNonSavedData = !wasWritten;
  if (wasWritten) preferences::remove(resetMark());
}
