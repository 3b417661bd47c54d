#include "presentation/cameras/record_element.hpp"

#include <cmath>

#include "economy/ads/lumivault.hpp"
#include "engine/time.hpp"
#include "hud/standstill.hpp"
#include "presentation/cameras/record_manager.hpp"

ENGINE_COMPONENT(RecordElement)
ENGINE_COMPONENT(GameStateRecorder)

void RecordElement::initialize(int newFrameCount) {
  getInitial();
  frameCount = newFrameCount;
  animator = object.get<engine::Animator>();
  frames.clear();
  moments.clear();
}

void RecordElement::reset() {
  if (RecordManager* const replays = RecordManager::Instance) {
    replays->slowDownTime = 0;
    replays->isSlowDown = false;
  }
  frames.clear();
  moments.clear();
  frameNo = 0;
}

// Recording.

void RecordElement::startRecording() {
  recordsAnimator = true;
  ta = 0;
  getInitial();
}

void RecordElement::getInitial() { Initialframe = {object.position(), object.rotation()}; }

void RecordElement::recordFrame() {
  if (Standstill::isOn() || SwitchKill::IsAdShowing) return;
  ta += engine::time::delta() * (animator ? animator->speed : 1);
  frames.push_back({object.position(), object.rotation(), ta});
  moments.push_back(animator && recordsAnimator ? animator->moment() : nullptr);
  if (std::ssize(frames) <= frameCount) return;
  frames.pop_front();
  moments.pop_front();
}

// Playing it again.

void RecordElement::playFrame(float frameNo2) {
  frameNo = static_cast<int>(std::floor(frameNo2));
  if (frameNo < 0 || frameNo + 2 >= std::ssize(frames)) return;
  const auto i = static_cast<std::size_t>(frameNo);
  const float share = frameNo2 - static_cast<float>(frameNo);
  const Frame &from = frames[i + 1], &to = frames[i + 2];
  const engine::quat nearer = glm::dot(from.rotation, to.rotation) < 0 ? -to.rotation : to.rotation;
  object.place(glm::mix(from.position, to.position, share), glm::normalize(glm::lerp(from.rotation, nearer, share)));
  if (animator && moments[i]) animator->show(*moments[i], share * (from.playbackTime - frames[i].playbackTime));
}

void RecordElement::stopPlayBack() {
  resume_To_Initial();
  if (animator) animator->goOn();
}

void RecordElement::resume_To_Initial() {
  if (frames.empty()) return;
  object.place(frames.back().position, frames.back().rotation);
  if (animator && moments.back()) animator->show(*moments.back());
}
