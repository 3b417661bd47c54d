#include <algorithm>
#include <cmath>

#include "engine/animation/animator.hpp"
#include "engine/animation/animator_parts.hpp"

// What an animator shows: the joints of a figure, worked out when somebody reads them, and the places of plain objects.

namespace engine {
namespace {

struct Property {
  std::string name;
  void (*set)(Object&, float);
};
std::vector<Property>& properties() {
  static std::vector<Property> known{{"shown", [](Object& o, float value) { o.setShown(value > 0.5f); }}};
  return known;
}

float timeIn(const Clip& clip, const Controller::State& state, float time) {
  const float share = state.loops ? time - std::floor(time) : clamp01(time);
  return share * clip.length;
}

}  // namespace

void animatedProperty(std::string_view name, void (*set)(Object&, float)) {
  properties().push_back({std::string(name), set});
}

Mix Animator::Parts::mix(const Controller::State& state) const {
  Mix mix;
  const auto add = [&](const Clip* clip, float weight) {
    if (clip && weight > 0 && mix.count < static_cast<int>(mix.shares.size()))
      mix.shares[static_cast<std::size_t>(mix.count++)] = {clip, weight};
  };
  const auto& parts = state.parts;
  if (parts.size() == 1) {
    add(parts.front().clip, 1);
    return mix;
  }
  const float x = values[static_cast<std::size_t>(state.byX)];
  if (state.byY < 0) {  // between the two neighbours
    std::size_t i = 0;
    while (i + 1 < parts.size() && parts[i + 1].x <= x) ++i;
    const float share = i + 1 < parts.size() ? inverseLerp(parts[i].x, parts[i + 1].x, x) : 0;
    add(parts[i].clip, 1 - share);
    if (share > 0) add(parts[i + 1].clip, share);
    return mix;
  }
  // On a plane: the nearest ones, by the inverse square of their distance.
  const vec2 at{x, values[static_cast<std::size_t>(state.byY)]};
  std::array<std::pair<float, const Clip*>, 3> nearest;
  nearest.fill({1e9f, nullptr});
  for (const auto& p : parts) {
    std::pair<float, const Clip*> next{glm::dot(at - vec2(p.x, p.y), at - vec2(p.x, p.y)) + 1e-5f, p.clip};
    for (auto& place : nearest)
      if (next.first < place.first) std::swap(next, place);
  }
  float sum = 0;
  for (const auto& [distance, clip] : nearest) sum += clip ? 1 / distance : 0;
  for (const auto& [distance, clip] : nearest) add(clip, 1 / distance / sum);
  return mix;
}

// Figures.

Posture Animator::Parts::postureOf(int layer, const Play& play) const {
  const Controller::State& s = stateOf(layer, play);
  const Mix clips = mix(s);
  Posture result;
  float weight = 0;
  for (int i = 0; i < clips.count; ++i) {
    const auto& [clip, share] = clips.shares[static_cast<std::size_t>(i)];
    const Posture next = clip->at(timeIn(*clip, s, play.time));
    weight += share;
    result = i == 0 ? next : blend(result, next, share / weight);
  }
  return s.isMirrored ? result.mirrored() : result;
}

Posture Animator::Parts::posture(int layer) const {
  const Layer& l = layers[static_cast<std::size_t>(layer)];
  if (!l.enters) return postureOf(layer, l.now);
  const float t = clamp01(l.blended / l.blend), soft = t * t * (3 - 2 * t);
  return blend(l.fromFrozen ? l.frozen : postureOf(layer, l.now), postureOf(layer, l.coming), soft);
}

const FigurePose& Animator::Parts::figure() {
  if (jointsKnown) return joints;
  jointsKnown = true;
  if (!controller || !controller->isFigure) return joints = restPose();
  Posture p = posture(0);
  for (int i = 1; i < static_cast<int>(layers.size()); ++i) {
    const float weight = layers[static_cast<std::size_t>(i)].weight;
    if (weight <= 0) continue;
    const Posture upper = posture(i);
    if (!controller->layers[static_cast<std::size_t>(i)].upperBodyOnly) {
      p = blend(p, upper, weight);
      continue;
    }
    for (int j = static_cast<int>(Joint::spine); j <= static_cast<int>(Joint::fingersL); ++j) {
      quat& turn = p[static_cast<Joint>(j)];
      turn = glm::slerp(turn, upper[static_cast<Joint>(j)], weight);
    }
  }
  if (headRight != 0 || headUp != 0) {
    const quat half = euler({-headUp / 2, headRight / 2, 0});
    p[Joint::neck] = half * p[Joint::neck];
    p[Joint::head] = half * p[Joint::head];
  }
  joints = p.joints();

  // The hand that only helps follows the bat of the other.
  for (const auto& [holds, top, second, bat, arm] :
       {std::tuple{p.rightHolds, Joint::handL, Joint::handR, Joint::batL, Joint::armR},
        std::tuple{p.leftHolds, Joint::handR, Joint::handL, Joint::batR, Joint::armL}}) {
    if (holds <= 0.01f) continue;
    const vec3 grip = palm(joints, top) + joints[bat].rotation * vec3(0, -kHandsApart, 0);
    bendTo(p, joints, arm, joints[second].position + (grip - palm(joints, second)) * holds);
  }
  for (const Pull& pull : pulls) {
    const vec3 target = animator.object.worldPose().undo(pull.target);
    bendTo(p, joints, static_cast<Joint>(static_cast<int>(pull.end) - 2),
           glm::mix(joints[pull.end].position, target, pull.weight));
  }
  return joints;
}

void Animator::Parts::forgetFigure() {
  pulls.clear();
  if (!jointsKnown) return;  // nobody has read them since, so all that follows them is marked already
  jointsKnown = false;
  for (std::size_t i = 0; i < followers.size();) {
    if (JointObject* follower = followers[i]) {
      follower->markMoved();
      ++i;
    } else {
      followers.erase(followers.begin() + static_cast<std::ptrdiff_t>(i));
    }
  }
}

bool Animator::isFigure() const { return parts_->controller && parts_->controller->isFigure; }
const FigurePose& Animator::pose() const { return parts_->figure(); }
Pose Animator::jointInWorld(Joint joint) const { return object.worldPose() * pose()[joint]; }

Object& Animator::jointObject(std::string_view name) {
  if (Object* found = object.find(name)) return *found;
  return *new JointObject(std::string(name), &object);
}

void Animator::turnHead(float right, float up) {
  if (right == parts_->headRight && up == parts_->headUp) return;
  parts_->headRight = right;
  parts_->headUp = up;
  parts_->forgetFigure();
}

void Animator::pull(Joint end, vec3 worldTarget, float weight) {
  if (weight <= 0) return;
  auto pulls = parts_->pulls;
  pulls.push_back({end, worldTarget, std::min(weight, 1.0f)});
  parts_->forgetFigure();
  parts_->pulls = std::move(pulls);
}

Pose JointObject::findWorldPose() const {
  if (followed_ == -2) {
    followed_ = -1;
    for (int i = 0; i < kJoints; ++i)
      if (kRest[static_cast<std::size_t>(i)].name == name) followed_ = i;
    for (std::size_t i = 0; i < kGrips.size(); ++i)
      if (kGrips[i].name == name) followed_ = kJoints + static_cast<int>(i);
  }
  if (!animator_) {
    for (Object* at = parent(); at && !animator_; at = at->parent()) animator_ = at->get<Animator>();
    if (animator_) animator_->parts_->followers.push_back(const_cast<JointObject*>(this));
  }
  if (!animator_ || followed_ < 0) return Object::findWorldPose();
  const Pose& model = animator_->object.worldPose();
  if (followed_ < kJoints) return model * animator_->pose()[static_cast<Joint>(followed_)] * localPose();
  const Grip& grip = kGrips[static_cast<std::size_t>(followed_ - kJoints)];
  return model * animator_->pose()[grip.joint] * Pose{grip.offset} * localPose();
}

// Plain objects.

void Animator::Parts::movePlainObjects(int layer) {
  Layer& l = layers[static_cast<std::size_t>(layer)];
  Play& play = l.enters ? l.coming : l.now;
  const Controller::State& s = stateOf(layer, play);
  if (play.rests) return;
  play.rests = !s.loops && play.time >= 1 && !l.enters;
  const float share = l.enters ? clamp01(l.blended / l.blend) : 1;
  for (const Controller::Part& part : s.parts) {
    if (!part.clip) continue;
    const auto& tracks = part.clip->tracks;
    const float at = timeIn(*part.clip, s, play.time) - part.clip->zero;
    for (std::size_t i = 0; i < tracks.size();) {
      const std::string& name = tracks[i].object;
      Object* object = name.empty() ? &animator.object : animator.object.find(name);
      Pose pose = object ? object->localPose() : Pose();
      vec3 turn{0};
      bool moves = false, turns = false;
      for (; i < tracks.size() && tracks[i].object == name; ++i) {
        if (!object) continue;
        const std::string& what = tracks[i].property;
        const float value = tracks[i].curve.value(at);
        if (const auto axis = std::string_view("xyz").find(what); axis < 3 && what.size() == 1) {
          pose.position[static_cast<int>(axis)] = value;
          moves = true;
        } else if (what == "pitch" || what == "yaw" || what == "roll") {
          turn[what == "pitch" ? 0 : what == "yaw" ? 1 : 2] = value;
          turns = true;
        } else if (what == "scale") {
          pose.scale = vec3(value);
          moves = true;
        } else {
          for (const Property& p : properties())
            if (p.name == what) p.set(*object, value);
        }
      }
      if (turns) pose.rotation = euler(turn);
      if (!object || (!moves && !turns)) continue;
      const Pose& from = object->localPose();
      object->setLocalPose({glm::mix(from.position, pose.position, share),
                            glm::slerp(from.rotation, pose.rotation, share), glm::mix(from.scale, pose.scale, share)});
    }
  }
}

void Animator::Parts::moveRoot(int layer, const Play& play, float from) {
  const Controller::State& s = stateOf(layer, play);
  const Clip* clip = s.parts.front().clip;
  if (!clip || clip->travels.keys().empty()) return;
  const auto way = [&](float time) {
    const float round = s.loops ? std::floor(time) : 0;
    return clip->travels.value(timeIn(*clip, s, time) - clip->zero) + round * clip->travels.keys().back().value;
  };
  const float moved = way(play.time) - way(from);
  if (moved != 0) animator.object.setPosition(animator.object.position() + animator.object.forward() * moved);
}

}  // namespace engine
