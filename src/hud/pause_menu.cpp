#include "hud/pause_menu.hpp"

#include "core/modal_panel.hpp"
#include "match/game_manager.hpp"
#include "match/played_mode.hpp"
#include "match/save_mode.hpp"
#include "presentation/cameras/record_manager.hpp"
#include "presentation/sound/commentary_audio.hpp"
#include "presentation/sound/crowd_sound_modulator.hpp"
#include "presentation/sound/sfx_manager.hpp"
#include "shell/screen_manager.hpp"

void PauseMenu::pauseBtn() {
  SFXManager::instance->PlayButtonSFX();
  if (RecordManager::Instance->isPlaying) return;
  const bool isKept = !SaveMode::currentMatchKey.empty();
  if (!ModalPanel::Instance().Choice(
          isKept ? "Do you want to save and quit?" : "Do you want to Quit Match?", "Paused",
          [this] { saveAndQuitBtn(); }, [this] { resumeBtn(); }))
    return;
  paused = engine::time::Hold("pause");
  RecordManager::Instance->PauseRecording();
  CrowdSoundModulator::instance->PauseCrowdSound();
  CommentaryAudio::instance->pauseClip();
}

void PauseMenu::resumeBtn() {
  RecordManager::Instance->ResumeRecording();
  CommentaryAudio::instance->resumeClip();
  CrowdSoundModulator::instance->ResumeCrowdSound();
  SFXManager::instance->PlayButtonSFX();
  paused.release();
}

/// Nothing is saved here: every ball has been.
void PauseMenu::mainMenuBtn(bool /*calledFromUI*/) {
  if (paused) resumeBtn();
  if (PlayedMode* mode = PlayedMode::inPlay()) mode->matchLeft(false);
  GameManager::leaveMatch();
  ScreenManager::sm->LoadGameScene("MainMenu", "GameScene");
}
