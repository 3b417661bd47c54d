#include "core/player/user_preferences.hpp"

#include <algorithm>

#include "core/config/core_config.hpp"
#include "core/config/custom_build_settings.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/match_facts.hpp"
#include "engine/graphics/quality.hpp"
#include "engine/per_game.hpp"
#include "engine/preferences.hpp"

namespace preferences = engine::preferences;
using Kova::Core::Common::ControlType;

namespace {

UserPreferences theOne;
engine::PerGame<ControlType> controlsForNow = ControlType::NONE;

bool isOn(std::string_view key, int fallback) { return preferences::getInt(key, fallback) == 1; }
void store(std::string_view key, bool on) { preferences::set(key, on ? 1 : 0); }
void storeText(std::string_view key, bool on) { preferences::set(key, on ? "True" : "False"); }

bool isKeptFromReplays() { return CustomBuildSettings::isLowEndDevice() && !CoreConfig::get().lowEndReplaySettings; }

}  // namespace

UserPreferences* const UserPreferences::p = &theOne;

void UserPreferences::prepare() {
  if (const int chosen = getVisualQuality(); chosen >= 0) engine::setQualityLevel(chosen);
  if (FTUEStartedFromSettings()) {
    setIsFTUE(false);
    setFTUEStartedFromSettings(false);
  }
  // Earlier versions of the game only stored whether a first match had ended.
  if (!preferences::has("keepItEasyForFirstMatch"))
    preferences::set("keepItEasyForFirstMatch", preferences::getInt("First_Mathc_End", 1) == 0 ? 3 : 0);
}

bool UserPreferences::IsSoundActive() const { return isOn("isSoundActive", 1); }
void UserPreferences::setSound(bool on) { store("isSoundActive", on); }
bool UserPreferences::IsMusicActive() const { return isOn("isMusicActive", 1); }
void UserPreferences::setMusic(bool on) { store("isMusicActive", on); }
int UserPreferences::timesTutorialShown() const { return preferences::getInt("timesTutorialShown", 0); }
void UserPreferences::timesTutorialShown(int times) { preferences::set("timesTutorialShown", times); }
bool UserPreferences::IsEnglishActive() const { return isOn("isEnglishCommentry", 1); }
void UserPreferences::setCommentry(bool english) { store("isEnglishCommentry", english); }
bool UserPreferences::IsHindiActive() const { return isOn("isHindiFirstTime", 1); }
void UserPreferences::isHindiFirstTimeUser(bool firstTime) { store("isHindiFirstTime", firstTime); }

void UserPreferences::setIsFTUE(bool on) { storeText("IsFTUE", on); }
void UserPreferences::setIsBattingTutorial(bool on) { storeText("IsBattingTutorial", on); }
void UserPreferences::setIsBowlingTutorial(bool on) { storeText("IsBowlingTutorial", on); }
bool UserPreferences::FTUEStartedFromSettings() const { return isOn("FTUEStartedFromSettings", 0); }
void UserPreferences::setFTUEStartedFromSettings(bool on) { store("FTUEStartedFromSettings", on); }

bool UserPreferences::IsReplayActive() {
  if (MatchFacts::isRealtime()) return false;
  if (isKeptFromReplays() && isOn("isReplayActive", 0)) setReplay(false);
  return isOn("isReplayActive", 1);
}
void UserPreferences::setReplay(bool on) {
  store("isReplayActive", on);
  MyDebug::_log(">>>>>>>>>>>>>>>> Replay: ", on);
}

bool UserPreferences::IsRecordingActive() {
  if (isKeptFromReplays() && isOn("isRecordingActive", 0)) setRecording(false);
  if (MatchFacts::isRealtime()) return false;
  return isOn("isRecordingActive", CustomBuildSettings::isLowEndDevice() ? 0 : 1);
}
void UserPreferences::setRecording(bool on) {
  store("isRecordingActive", on);
  MyDebug::_log(">>>>>>>>>>>>>>>> Recording: ", on);
}

void UserPreferences::SetManualFielding(bool on) { store("IsManaulFieldingActive", on); }

int UserPreferences::getVisualQuality() const { return preferences::getInt("graphicsQuality", -1); }
void UserPreferences::setVisualQuality(int level) {
  preferences::set("graphicsQuality", level);
  engine::setQualityLevel(level);
}
void UserPreferences::setIsShadowHighQuality(bool high) { store("isShadowHighQuality", high); }

bool UserPreferences::isRealShadowSupported() const {
  const int quality = getVisualQuality();
  if (quality >= 6) return CoreConfig::get().enableShadowForHDSetting;
  return quality >= 4 && CoreConfig::get().enableShadowForHighSetting;
}

ControlType UserPreferences::GetControlsInUse() {
  if (controlsForNow != ControlType::NONE) return controlsForNow;
  const int usual = std::clamp(CoreConfig::get().defaultControls, 1, 5);
  const int stored = preferences::getInt("controlsInUseV2", usual);
  if (stored >= 1 && stored <= 5) return static_cast<ControlType>(stored);
  SetControlsInUse(ControlType::CLASSIC);
  return ControlType::CLASSIC;
}
void UserPreferences::SetControlsInUse(ControlType controls) {
  if (controls == controlsForNow) return;  // the settings screen only repeats what is in use
  controlsForNow = ControlType::NONE;
  preferences::set("controlsInUseV2", static_cast<int>(controls));
}

void UserPreferences::useControlsForNow(ControlType controls) { controlsForNow = controls; }

bool UserPreferences::IsKillProControls(bool defaultValue) const {
  return isOn("KillProControls", defaultValue ? 1 : 0);
}
void UserPreferences::setKillProControls(bool kill) { store("KillProControls", kill); }
