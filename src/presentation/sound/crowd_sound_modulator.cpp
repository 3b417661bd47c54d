#include "presentation/sound/crowd_sound_modulator.hpp"

#include <cmath>

#include "ballplay/ball/ball_information_holder.hpp"
#include "core/player/user_preferences.hpp"
#include "engine/audio/audio.hpp"
#include "engine/time.hpp"
#include "presentation/sound/sfx_manager.hpp"

ENGINE_COMPONENT(CrowdSoundModulator)

namespace audio = engine::audio;
using engine::clamp01;

namespace {

constexpr const char* kCrowdBank = "crowd";
constexpr engine::vec3 kAboveTheMiddle{0, 10, 0};
constexpr float kSilent = -100;

/// The values of the three layers' loudness parameters.
struct Layers {
  float background, foreground, ambience;
};

Layers layersFor(float f) {
  const auto t = [f](float from, float width) { return clamp01((f - from) / width); };
  if (f < 0.05f) return {4 * t(0, 0.05f), kSilent, kSilent};
  if (f < 0.3f) return {4 + 11 * t(0.05f, 0.15f), kSilent, 25 * t(0.05f, 0.15f)};
  if (f < 0.4f) return {kSilent, 17, 8.5f * (1 - t(0.3f, 0.1f))};
  if (f < 0.5f) return {kSilent, 85 * (0.2f + 0.3f * t(0.4f, 0.1f)), kSilent};
  if (f < 0.6f) return {8 * t(0.5f, 0.1f), 32, kSilent};
  return {8, 24, kSilent};
}

}  // namespace

void CrowdSoundModulator::wake() {
  if (instance != this) return object.destroy();
  audio::loadBank(kCrowdBank);
  SetEnthusiasmTo(0.01f, 0.01f);
  setVolume(0.01f);
}

void CrowdSoundModulator::start() { SetupSound(UserPreferences::p->IsSoundActive()); }

void CrowdSoundModulator::destroyed() {
  if (instance == this) audio::unloadBank(kCrowdBank);
}

void CrowdSoundModulator::SetEnthusiasmTo(float val, float seconds) {
  enthusiasmTarget = val;
  inTime = seconds;
}

const CrowdSoundModulator::Mix& CrowdSoundModulator::mix() const {
  return !SFXManager::instance || SFXManager::instance->dolbySupported() ? spatial : stereo;
}

void CrowdSoundModulator::SetupSound(bool enable) {
  if (!enable) return audio::post(stopCrowdEvent, audioSource);
  if (audio::isPlaying(mix().background, object)) return;
  audio::post(mix().background, object);
  audio::post(mix().ambience, audioSource);
  audio::post(mix().foreground, object);
}

void CrowdSoundModulator::PauseCrowdSound() { audio::post(mix().pause, audioSource); }
void CrowdSoundModulator::ResumeCrowdSound() { audio::post(mix().resume, audioSource); }

void CrowdSoundModulator::update() {
  if (std::abs(enthusiasm - enthusiasmTarget) < 0.001f) return audioSource.setPosition(kAboveTheMiddle);
  const float frame = engine::time::delta(), left = inTime + 0.1f;
  const float share = left == 0 ? 1 : clamp01(frame / left);
  enthusiasm += (enthusiasmTarget - enthusiasm) * share;
  inTime -= frame;
  setVolume(enthusiasm);
}

void CrowdSoundModulator::setVolume(float enthu) {
  const auto& ball = BallInformationHolder::ballInfo;
  audioSource.setPosition(ball ? ball->position() : kAboveTheMiddle);
  const Layers layers = layersFor(1.5f * enthu);
  audio::setParameter(rtpcBG, layers.background);
  audio::setParameter(rtpcFG, layers.foreground);
  audio::setParameter(rtpcAmbience, layers.ambience);
}
