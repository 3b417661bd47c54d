#include "core/debugging/my_debug.hpp"
#include "core/player/gpg_login_manager.hpp"
#include "engine/at.hpp"
#include "engine/json.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/services_player.hpp"
#include "engine/text.hpp"
#include "match/saves/save_mode.hpp"
#include "modes/championship/wtc_manager.hpp"
#include "modes/championship/wtc_screens_handler.hpp"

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
  isBegun_ = saved && !saved->userTeam.empty();  // an empty side: the player has given the championship up
  wtcTour = std::move(saved).value_or(WTCTour());
  if (!hasTour()) SetSeriesData();
  // The save holds the selected series a second time; the one in the schedule counts.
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
  // A guest's championship goes to the first player who signs in and has none.
  if (key == "wtcData" && preferences::has(key) && !preferences::has(own)) {
    preferences::set(own, preferences::getText(key));
    preferences::remove(key);
  }
  key = own;
  if (preferences::has(key)) return loadSavedTourData();
  replaceTour(std::nullopt);
}

void WTCManager::playerLeft() {
  preferences::remove("lastUserID");
  takePlayer("");
}

// The copy in the cloud.

void WTCManager::reset() {
  const preferences::Together prizeAndReset;
  if (const Series final = wtcTour.wtcSeries.back(); final->isUserSeries && final->isWonEarly()) concede(final);
  SaveMode::DeleteSavedMatchKeys(SaveMode::WtcMatchUniqueKey);
  replaceTour(WTCTour{.wasWonBefore = wtcTour.isWonOnce()});
  saveWtcTour(true);
  preferences::set(resetMark(), 1);
  if (GPGLoginManager::instance) GPGLoginManager::instance->OpenSavedGame(engine::player::id(), true);
}

void WTCManager::openCloudCopy(std::string_view filename, bool saving) {
  if (saving) {
    if (!preferences::has(key)) return;
    return cloudCopyMade(engine::player::saveGame(filename, preferences::getText(key)));
  }
  isSignInOpen = isUserPlayingWTCMode;
  if (isSignInOpen) return;
  takePlayer(filename);
  const std::string saved = engine::player::savedGame(filename).value_or("");
  if (saved.empty()) return openCloudCopy(filename, true);
  // Progress on this device is replaced only by a text that can be read.
  if (!engine::text::isUtf8(saved) || !engine::json::parse(saved).value_or(nullptr).isObject())
    return engine::logError("The saved championship cannot be read and was left alone");
  if (CheckProgressToReadOrWrite(saved)) return openCloudCopy(filename, true);
  preferences::set(key, saved);
  loadSavedTourData();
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
