#include "auction/room/audio_controller.hpp"

#include <utility>

#include "core/player/user_preferences.hpp"
#include "engine/audio/audio.hpp"
#include "engine/random.hpp"
#include "engine/time.hpp"

namespace audio = engine::audio;

namespace VazAuction {

ENGINE_COMPONENT(AudioController)

namespace {

constexpr const char *kBank = "auction", *kMurmur = "Play_AuctionRoom";

}  // namespace

void AudioController::wake() { audio::loadBank(kBank); }
void AudioController::update() { sleep(engine::time::scale() == 0); }
void AudioController::destroyed() {
  sleep(false);
  audio::unloadBank(kBank);
}

void AudioController::say(std::string_view event) {
  skipAudio();
  if (UserPreferences::p->IsSoundActive()) audio::post(event, object);
}
void AudioController::skipAudio() { audio::stop(object); }

void AudioController::openingBidIntro() {
  if (engine::looseRandom().range(0, 2) == 0) return openingBidNextPlayer();
  say("Play_opening_bid_intro");
}

void AudioController::generalBid(const std::string& team) {
  constexpr const char* mixBid[]{"Play_bid_raised_", "Play_another_bid_", "Play_last_bid_"};
  say(mixBid[engine::looseRandom().range(0, 3)] + team);
}

void AudioController::murmur() {
  if (UserPreferences::p->IsSoundActive() && !audio::isPlaying(kMurmur, room)) audio::post(kMurmur, room);
}

void AudioController::sleep(bool sleeps) {
  if (std::exchange(isAsleep, sleeps) == sleeps) return;
  sleeps ? audio::suspend() : audio::wake();
}

}  // namespace VazAuction
