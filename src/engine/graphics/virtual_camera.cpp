#include "engine/graphics/virtual_camera.hpp"

#include <algorithm>

#include "engine/graphics/camera.hpp"
#include "engine/time.hpp"

namespace engine {

ENGINE_COMPONENT(CameraTrack)
ENGINE_COMPONENT(VirtualCamera)
// A high order, so that everything that a shot may follow has moved before.
ENGINE_COMPONENT(CameraRig, order(1000))

namespace {

/// The share of the remaining way to move in this frame, if nine tenths take `seconds`.
float share(float seconds) { return seconds <= 0 ? 1 : 1 - std::pow(0.1f, time::delta() / seconds); }

/// A slow, irregular movement between -1 and 1, for a hand-held camera.
float wander(float t, float phase) {
  return (std::sin(t * 0.9f + phase) + 0.6f * std::sin(t * 2.3f + phase * 1.7f) +
          0.3f * std::sin(t * 5.1f + phase * 2.9f)) /
         1.9f;
}

}  // namespace

float CameraTrack::length() const {
  if (points.empty()) return 0;
  return static_cast<float>(closed ? points.size() : points.size() - 1);
}

vec3 CameraTrack::at(float position) const {
  if (points.empty()) return object.position();
  const int count = static_cast<int>(points.size());
  if (closed)
    position -= std::floor(position / length()) * length();
  else
    position = std::clamp(position, 0.0f, length());
  const int before = std::min(static_cast<int>(position), closed ? count - 1 : std::max(0, count - 2));
  const auto point = [&](int i) {
    return points[static_cast<std::size_t>(closed ? (i + count) % count : std::clamp(i, 0, count - 1))];
  };
  const vec3 a = point(before - 1), b = point(before), c = point(before + 1), d = point(before + 2);
  const float t = position - static_cast<float>(before);
  const vec3 smooth = 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                              (3.0f * b - a - 3.0f * c + d) * t * t * t);
  return object.worldPose().apply(smooth);
}

float CameraTrack::nearest(vec3 world) const {
  float best = 0, bestDistance = std::numeric_limits<float>::max();
  const auto search = [&](float from, float to, float step) {
    for (float position = from; position <= to; position += step)
      if (const float d = glm::distance(at(position), world); d < bestDistance) best = position, bestDistance = d;
  };
  search(0, length(), 0.1f);
  search(best - 0.1f, best + 0.1f, 0.01f);
  return best;
}

void VirtualCamera::enable() {
  static unsigned count = 0;
  switchedOn_ = ++count;
  settled_ = false;
  Listed::enable();
}

void VirtualCamera::move() {
  vec3 place = object.position();
  if (track) {
    if (trackFollows && follow) trackPosition = track->nearest(follow->position());
    place = track->at(trackPosition);
  } else if (follow) {
    place = follow->position() + (offsetTurns ? follow->rotation() * followOffset : followOffset);
  }
  pose_.position = settled_ ? lerp(pose_.position, place, share(damping)) : place;

  quat turn = object.rotation();
  if (lookAt) turn = lookRotation(lookAt->position() + lookOffset - pose_.position);
  aim_ = settled_ ? glm::slerp(aim_, turn, share(lookDamping)) : turn;
  const float t = static_cast<float>(time::now());
  pose_.rotation = aim_ * euler(vec3(wander(t, 0), wander(t, 40), 0.3f * wander(t, 80)) * shake);
  settled_ = true;
}

void CameraRig::lateUpdate() {
  VirtualCamera* best = nullptr;
  for (VirtualCamera* shot : VirtualCamera::allActive())
    if (!best || std::pair(shot->priority, shot->switchedOn_) > std::pair(best->priority, best->switchedOn_))
      best = shot;
  Camera* camera = object.get<Camera>();
  if (best != live_) {
    from_ = {object.position(), object.rotation()};
    fromFieldOfView_ = camera ? camera->fieldOfView : 0;
    blended_ = live_ && blend > 0 ? 0.0f : 1.0f;
    live_ = best;
  }
  for (VirtualCamera* shot : VirtualCamera::allActive()) shot->move();
  if (!best) return;

  if (blended_ < 1) blended_ = std::min(1.0f, blended_ + time::delta() / blend);
  const float t = glm::smoothstep(0.0f, 1.0f, blended_);
  object.place(lerp(from_.position, best->pose_.position, t), glm::slerp(from_.rotation, best->pose_.rotation, t));
  if (camera) camera->fieldOfView = lerp(fromFieldOfView_, best->fieldOfView, t);
}

}  // namespace engine
