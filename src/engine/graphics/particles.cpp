#include "engine/graphics/particles.hpp"

#include <algorithm>

#include "engine/graphics/draw_list.hpp"
#include "engine/random.hpp"
#include "engine/time.hpp"

namespace engine {

ENGINE_COMPONENT(Particles)

namespace {

float draw(const Particles::Range& range) { return looseRandom().range(range.from, range.to); }

}  // namespace

void Particles::enable() {
  Renderer::enable();
  if (playsWhenShown) play();
}

void Particles::play() {
  playing_ = true;
  time_ = due_ = 0;
  for (int i = 0; i < burst; ++i) emit();
}

void Particles::stop() { playing_ = false; }

void Particles::clear() {
  particles_.clear();
  playing_ = false;
}

void Particles::emit() {
  if (count() >= most) return;
  const Pose& source = object.worldPose();
  Random& random = looseRandom();
  const vec3 half = area * 0.5f;
  const vec3 start{random.range(-half.x, half.x), random.range(-half.y, half.y), random.range(-half.z, half.z)};
  // A random direction within `spread`, even over the cap of a sphere.
  const float z = random.range(std::cos(glm::radians(spread)), 1.0f), turn = random.range(0.0f, 6.2831853f);
  const float away = std::sqrt(std::max(0.0f, 1 - z * z));
  const vec3 way = source.rotation * vec3(away * std::cos(turn), away * std::sin(turn), z);
  const float lasts = std::max(0.01f, draw(life));
  particles_.push_back({source.apply(start), way * draw(speed), 0, lasts, draw(size), random.range(0.0f, 360.0f),
                        draw(spin), colors.empty() ? Color(1) : random.pick(colors)});
}

void Particles::update() {
  // `time::delta()` is 0 while game time stands still.
  if (const float step = inRealTime ? time::realDelta() : time::delta(); step > 0) advance(step);
}

void Particles::advance(float seconds) {
  if (playing_) {
    time_ += seconds;
    due_ += rate * seconds;
    for (; due_ >= 1; --due_) emit();
    if (duration > 0 && time_ >= duration) playing_ = false;
  }
  const float slows = std::pow(1 - std::min(drag, 0.999f), seconds);
  for (Particle& p : particles_) {
    p.age += seconds;
    p.velocity = (p.velocity + gravity * seconds) * slows;
    p.position += p.velocity * seconds;
    p.turn += p.spin * seconds;
  }
  std::erase_if(particles_, [](const Particle& p) { return p.age >= p.life; });
}

Bounds Particles::boundsAt(const Pose& /*place*/) const {
  Bounds box;
  for (const Particle& p : particles_) box.add(p.position);
  const float edge = size.to * (1 + std::max(0.0f, growth)) + stretch * speed.to;
  if (!box.empty()) box.min -= edge, box.max += edge;
  return box;
}

void Particles::addTo(DrawList& list) const {
  if (list.purpose != DrawList::Purpose::picture || particles_.empty()) return;
  const vec3 right = list.eye.rotation * vec3(1, 0, 0), up = list.eye.rotation * vec3(0, 1, 0);
  for (const Particle& p : particles_) {
    const float t = p.age / p.life;
    const float seen = t < fade.from ? t / fade.from : t > fade.to ? (1 - t) / std::max(0.001f, 1 - fade.to) : 1.0f;
    const float half = p.size * (1 + growth * t) / 2;
    vec3 x = right, y = up;
    if (stretch > 0) {
      const vec3 flight = p.velocity * (stretch / 2);
      x = unit(glm::cross(flight, p.position - list.eye.position)) * half;
      y = flight + unit(flight) * half;
    } else {
      const float turn = glm::radians(p.turn);
      x = (right * std::cos(turn) + up * std::sin(turn)) * half;
      y = (up * std::cos(turn) - right * std::sin(turn)) * half;
    }
    list.quad(p.position - x - y, p.position - x + y, p.position + x + y, p.position + x - y,
              p.color * vec4(1, 1, 1, seen));
  }
  static const Material dots = [] {
    Material soft("dots", "flat");
    soft.order = 200;
    soft.setSwitch("_SPOT", true);
    return soft;
  }();
  list.addFlat(material ? material.get() : &dots, boundsAt(object.seenPose()).centre());
}

}  // namespace engine
