#include "engine/animation/face.hpp"

#include <algorithm>

#include "engine/animation/head_look.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"

namespace engine {
namespace {

std::vector<Face*> allFaces;

/// Wanders between -1 and 1, never twice alike.
float wander(double time, double pace) {
  return static_cast<float>(0.6 * std::sin(time * pace) + 0.4 * std::sin(time * pace * 1.618 + 1.3));
}

}  // namespace

void Face::enable() {
  animator_ = object.getBelow<Animator>();
  neck_ = object.get<HeadLook>();
  random_.reseed(static_cast<std::uint32_t>(animHash(object.parent() ? object.parent()->name : object.name)) +
                 static_cast<std::uint64_t>(object.siblingIndex()));
  allFaces.push_back(this);
}

void Face::disable() {
  std::erase(allFaces, this);
  if (animator_) animator_->face.reset();
}

/// The camera that shows the face at a height of more than some thirty pixels; null if there is none.
const Camera* Face::reader() const {
  constexpr float kHeadHigh = 0.25f, kLeastPixels = 32;
  const vec3 head = object.position() + vec3(0, 1.6f, 0);
  for (const Camera* camera : Camera::allActive()) {
    const vec3 way = head - camera->object.position();
    const float ahead = glm::dot(way, camera->object.forward());
    if (ahead < camera->nearPlane || camera->flatHeight > 0) continue;
    const float seen = 2 * ahead * std::tan(glm::radians(camera->fieldOfView) / 2);  // metres from edge to edge
    if (kHeadHigh / seen * camera->pixelSize().y < kLeastPixels) continue;
    constexpr float kManWide = 1.5f;  // the man may lean to the side
    if (glm::length(way - camera->object.forward() * ahead) < seen * camera->aspect() / 2 + kManWide) return camera;
  }
  return nullptr;
}

Pose Face::eyes() const {
  const Pose head = animator_->jointInWorld(Joint::head);
  return {head.apply((rest(Joint::eyeR).position + rest(Joint::eyeL).position) / 2.0f - rest(Joint::head).position),
          head.rotation};
}

/// Where the eyes look: at the ball if the head follows it, otherwise at a partner in conversation, otherwise just
/// beside the camera.
vec2 Face::gaze(const Camera& lens) const {
  constexpr float kMost = 38, kNear = 2.4f, kBesideLens = 5;
  const Pose own = eyes();
  if (neck_ && neck_->isLooking() && neck_->followed) return anglesTo(own, neck_->followed->position());
  vec2 best{kMost};
  for (const Face* other : allFaces) {
    if (other == this || !other->animator_ || glm::distance(other->object.position(), own.position) > kNear) continue;
    if (const vec2 angles = anglesTo(own, other->eyes().position); glm::length(angles) < glm::length(best))
      best = angles;
  }
  if (glm::length(best) < kMost) return best;
  const vec2 toLens = anglesTo(own, lens.object.position());
  return glm::length(toLens) < kMost ? toLens + vec2(toLens.x > 0 ? -kBesideLens : kBesideLens, 0) : vec2(0);
}

/// Adds the movement of the mouth: syllables in speech, and long vowels in a song, which all sing together. A joyful or
/// angry man shouts now and then.
FaceShape Face::spoken(FaceShape shape) const {
  const double now = time::now();
  const Expression told = animator_->expression();
  if (animator_->voice() == Voice::talks) {
    const float phrase = clamp01(wander(now + object.siblingIndex(), 1.1) * 2 + 0.9f);
    const float syllable = clamp01(0.5f + 0.7f * wander(now, 23));
    shape.jaw += 7 * phrase * syllable;
    shape.wide += 2.5f * phrase * wander(now, 9);
  } else if (animator_->voice() == Voice::sings) {
    const float vowel = clamp01(0.62f + 0.6f * wander(now, 4.4));
    shape.jaw += 10 * vowel;
    shape.wide -= 4 * vowel * clamp01(0.4f + wander(now, 1.9));
  } else if (told == Expression::joy || told == Expression::anger) {
    shape.jaw += 9 * clamp01(wander(now + object.siblingIndex() * 1.7, 2.1) * 1.8f);
  }
  return shape;
}

/// How far the lids are shut.
float Face::blink(float seconds) {
  constexpr float kFalls = 0.07f, kRises = 0.14f;
  untilBlink_ -= seconds;
  if (untilBlink_ < -kFalls - kRises) untilBlink_ = random_.range(1.2f, 5.5f);
  if (untilBlink_ > 0) return 0;
  return -untilBlink_ < kFalls ? -untilBlink_ / kFalls : clamp01(1 - (-untilBlink_ - kFalls) / kRises);
}

void Face::lateUpdate() {
  if (headless()) return Component::lateUpdate();
  if (!animator_) return;
  const Camera* lens = reader();
  if (!lens) return animator_->face.reset();
  const float seconds = time::delta();
  // A face that has just come into the picture has its expression at once.
  constexpr double kForgets = 0.3;
  const bool goesOn = time::now() - readAt_ < kForgets;
  readAt_ = time::now();

  untilGlance_ -= seconds;
  if (untilGlance_ <= 0) {
    const bool away = aside_ == vec2(0) && random_.chance(45);
    aside_ = away ? vec2(random_.range(-16.0f, 16.0f), random_.range(-7.0f, 4.0f)) : vec2(0);
    untilGlance_ = away ? random_.range(0.4f, 1.3f) : random_.range(1.0f, 3.5f);
    if (random_.chance(35)) untilBlink_ = std::min(untilBlink_, 0.0f);
  }
  constexpr float kMostAside = 22, kMostUp = 11;  // beyond, lids would hide the iris
  const FaceShape& told = FaceShape::of(animator_->expression());
  const vec2 looks = gaze(*lens) * (told.up == 0 ? 1.0f : 0.3f) + aside_ + vec2(told.right, told.up);
  FaceShape wanted = spoken(told);
  wanted.right = std::clamp(looks.x, -kMostAside, kMostAside);
  wanted.up = std::clamp(looks.y, -kMostUp, kMostUp);

  const auto nearer = [&](float within) { return goesOn ? 1 - std::exp(-seconds / within) : 1.0f; };
  const bool calmsDown = animator_->expression() == Expression::calm && animator_->voice() == Voice::silent;
  const FaceShape before = shape_;
  shape_ = before.mixed(wanted, nearer(calmsDown ? 0.5f : 0.09f));
  const FaceShape quick = before.mixed(wanted, nearer(0.03f));  // eyes move faster than the rest
  shape_.right = quick.right, shape_.up = quick.up;
  FaceShape shown = shape_;
  shown.lids = glm::mix(shown.lids, 1.0f, blink(seconds));
  animator_->face = shown.joints();
}

ENGINE_COMPONENT(Face)

}  // namespace engine
