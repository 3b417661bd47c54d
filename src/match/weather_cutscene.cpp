#include "match/weather_cutscene.hpp"

#include "core/user_preferences.hpp"
#include "engine/audio/audio.hpp"
#include "engine/graphics/particles.hpp"
#include "engine/scene.hpp"
#include "match/match.hpp"

ENGINE_COMPONENT(WeatherCutscene, action(&WeatherCutscene::MidCutScene))

engine::Ref<WeatherCutscene> WeatherCutscene::instance;

void WeatherCutscene::wake() {
  instance = this;
  name = nameOf(CutSceneCode::DLS);
  rainPopUp.hide();
}

void WeatherCutscene::setAnnouncement(std::string_view heading, std::string_view message) {
  headingText.text = heading;
  msgText.text = message;
}

void WeatherCutscene::StartCutScene() {
  cutSceneEnded = false;
  startRain();
  later(2, [this] { ShowPopUp(); });
}

void WeatherCutscene::ShowPopUp() {
  rainPopUp.show();
  if (Match::mmd->isWatched) later(4, [this] { MidCutScene(); });  // nobody is there to press
}

void WeatherCutscene::MidCutScene() {
  if (!rainPopUp.isShown()) return;
  rainPopUp.hide();
  if (rain) rain->component<engine::Particles>().stop();
  later(5, [this] { ExecuteFunctionalPart(); });
}

void WeatherCutscene::ExecuteFunctionalPart() {
  stopRain();
  markShownAndEnded();
}

void WeatherCutscene::EndCutScene() {
  stopRain();
  cutSceneEnded = true;
}

void WeatherCutscene::resetCutscene() { EndCutScene(); }

/// Over the whole square, as seen from behind the bowler's arm.
void WeatherCutscene::startRain() {
  stopRain();
  rain = new engine::Object("rain", &engine::currentScene().root());
  rain->place({0, 16, 5}, engine::lookRotation({0.1f, -1, 0}));
  auto& drops = rain->add<engine::Particles>();
  drops.most = 4000;
  drops.rate = 2500;
  drops.life = {1.2f, 1.2f};
  drops.speed = {14, 17};
  drops.spread = 2;
  drops.area = {45, 70, 1};
  drops.size = {0.012f, 0.02f};
  drops.stretch = 0.03f;
  drops.colors = {{0.8f, 0.85f, 0.95f, 0.45f}};
  if (UserPreferences::p->IsSoundActive()) engine::audio::post("Play_Rain", *rain);
}

void WeatherCutscene::stopRain() {
  if (rain) rain->destroy();
  rain = nullptr;
}
