#include "shell/settings.hpp"

#include "core/user_preferences.hpp"
#include "engine/audio/audio.hpp"
#include "presentation/sound/sfx_manager.hpp"

void Settings::setSound(bool on) {
  UserPreferences::p->setSound(on);
  on ? SFXManager::instance->PlayBGMusic() : SFXManager::instance->StopAll();
  engine::audio::setVolume(on ? 1 : 0);
}

void Settings::setCommentary(bool english) {
  UserPreferences::p->setCommentry(english);
  if (!english) UserPreferences::p->isHindiFirstTimeUser(false);
}
