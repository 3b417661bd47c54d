#include <algorithm>
#include <cmath>
#include <glm/gtx/quaternion.hpp>

#include "engine/animation/animator_parts.hpp"

// How a movement is led to the ball that it strikes, takes or catches: once for the rules, and once for pictures.

namespace engine {
namespace {

/// The part of the bat's blade that may meet a ball, in metres from the hands down.
constexpr float kBladeFrom = 0.4f, kBladeTo = 0.7f;
/// Nearer to its shoulder than this, in metres, a hand would throw the elbow about.
constexpr float kNearest = 0.32f;

bool holdsBat(const Posture& p) { return std::max(p.rightHolds, p.leftHolds) > 0.01f; }

/// How much of the way to the ball the body has gone, so many seconds of the clip `before` it gets there. `pace` and
/// `usual` tell how fast the clip is played until then and afterwards.
float shareOfWay(const Clip& clip, bool hasBat, float before, float pace, float usual) {
  const Clip::Take& take = clip.take;
  const float meets = clip.zero + take.at;
  // A body takes as long to a ball in a quick stroke as in a slow one.
  const float comes = hasBat ? std::min(meets, 0.2f * std::max(1.0f, pace)) : meets;
  const float goes = hasBat                      ? 0.3f * std::max(1.0f, usual)
                     : take.hand != Joint::count ? 0.25f
                                                 : std::max(0.1f, clip.length - meets);
  const float t = clamp01(1 - (before > 0 ? before / comes : -before / goes));
  return t * t * (3 - 2 * t);
}

/// Moves the body while its feet stay at these places, as long as they reach the ground.
void moveHips(Posture& p, FigurePose& at, vec3 way, vec3 right, vec3 left) {
  p.hips += way;
  follow(p, at, Joint::hips);
  bendTo(p, at, Joint::thighR, right);
  bendTo(p, at, Joint::thighL, left);
}

/// Moves the hand to the ball, or both hands if none is named. The body follows as far as the arms are too short.
/// `reaching` tells where his shoulders are for that.
void catchBall(Posture& p, const FigurePose& reaching, const Clip& clip, vec3 ball, float share) {
  constexpr float kFarthest = 0.6f, kTogether = 0.4f;
  const Joint hand = clip.take.hand;
  const FigurePose taking = clip.at(clip.zero + clip.take.at).joints();
  const bool both =
      hand == Joint::count || glm::distance(palm(taking, Joint::handR), palm(taking, Joint::handL)) < kTogether;
  const float reach = both ? 0.5f : 0.6f;
  FigurePose at = p.joints();
  const vec3 shoulder = both ? (reaching[Joint::armR].position + reaching[Joint::armL].position) / 2.0f
                        : hand == Joint::handR ? reaching[Joint::armR].position
                                               : reaching[Joint::armL].position;
  const vec3 way = ball - shoulder;
  moveHips(p, at, unit(way) * std::clamp(glm::length(way) - reach, 0.0f, kFarthest) * share, at[Joint::footR].position,
           at[Joint::footL].position);
  for (const auto& [arm, end] : {std::pair{Joint::armR, Joint::handR}, {Joint::armL, Joint::handL}})
    if (both || end == hand) bendTo(p, at, arm, at[end].position + (ball - palm(at, end)) * share);
}

/// A bat on its way to a ball. The upper hand leads it.
struct Strike {
  Joint arm, hand, bat;
  Pose blade;  // at the contact, as the clip has it
  vec3 way;    // that the hand has to go beside the clip's
  Strike(const Posture& p, const Posture& contact, vec3 ball, float share) {
    const bool leftOnTop = p.rightHolds >= p.leftHolds;
    arm = leftOnTop ? Joint::armL : Joint::armR;
    hand = leftOnTop ? Joint::handL : Joint::handR;
    bat = leftOnTop ? Joint::batL : Joint::batR;
    constexpr float kFarthest = 0.7f;
    blade = contact.joints()[bat];
    const float fromHands = std::clamp(-blade.undo(ball).y, kBladeFrom, kBladeTo);
    way = ball - blade.apply({0, -fromHands, 0});
    way *= share * std::min(1.0f, kFarthest / std::max(kFarthest, glm::length(way)));
  }

  /// Where the hand goes, not too near to its shoulder.
  vec3 target(const FigurePose& at, vec3 from) const {
    const vec3 shoulder = at[arm].position, reach = from + way - shoulder;
    return shoulder + reach * std::max(1.0f, kNearest / std::max(0.01f, glm::length(reach)));
  }

  /// Points the blade at the ball in place of hands that would have had to go so many metres up or down.
  void tilt(Posture& p, FigurePose& at, vec3 ball, float metres) const {
    if (metres <= 0) return;
    // Turned as at the contact: a bat that has swung on would have to go back to point at the ball.
    const quat hanging = at[bat].rotation;
    const vec3 toe = blade.rotation * vec3(0, -1, 0), toBall = ball - at[bat].position;
    const float tilts = clamp01(metres / 0.2f) * inverseLerp(0.15f, kBladeFrom, glm::length(toBall));
    const quat tilt = glm::slerp(kNoTurn, glm::rotation(toe, unit(toBall)), tilts);
    closeHand(p, at, hand, tilt * toe);
    p[bat] = glm::conjugate(at[hand].rotation) * tilt * hanging;
  }
};

/// The body goes half of the way while the feet stay, and the arms do the rest.
void strikeBall(Posture& p, const Posture& contact, vec3 ball, float share) {
  const Strike strike(p, contact, ball, share);
  FigurePose at = p.joints();
  const vec3 hand = at[strike.hand].position, way = strike.way;
  moveHips(p, at, {way.x * 0.5f, 0.5f * std::min(0.0f, way.y), way.z * 0.5f}, at[Joint::footR].position,
           at[Joint::footL].position);
  // For a high ball the hands do not go above the shoulders. The blade is raised instead.
  vec3 target = strike.target(at, hand);
  const float tooHigh = std::max(0.0f, target.y - std::max(at[strike.arm].position.y, hand.y));
  target.y -= tooHigh;
  bendTo(p, at, strike.arm, target);
  strike.tilt(p, at, ball, tooHigh);
}

/// How much farther forward a hand must be that passes before the chest, and comes too near to the shoulder there.
vec3 roomBeforeChest(vec3 fromShoulder, vec3 front) {
  const float ahead = glm::dot(fromShoulder, front);
  const vec3 aside = fromShoulder - front * ahead;
  const float missing = kNearest * kNearest - glm::dot(aside, aside);
  return missing > 0 ? front * std::max(0.0f, std::sqrt(missing) - ahead) : vec3(0);
}

/// The same as pictures show it: he does not squat for a low ball, and leaves his hands room before the chest.
void showStrike(Posture& p, const Posture& contact, vec3 ball, float share) {
  constexpr float kSinks = 0.15f, kStoops = 0.4f;  // metres
  const Strike strike(p, contact, ball, share);
  FigurePose at = p.joints();
  const vec3 right = at[Joint::footR].position, left = at[Joint::footL].position;
  const vec3 hand = at[strike.hand].position, way = strike.way;
  moveHips(p, at, {way.x * 0.5f, std::max(0.5f * std::min(0.0f, way.y), -kSinks), way.z * 0.5f}, right, left);
  const vec3 front = at[Joint::chest].rotation * kForward;
  moveHips(p, at, -share * flat(roomBeforeChest(hand + way - at[strike.arm].position, front)), right, left);
  vec3 target = strike.target(at, hand);
  const float tooHigh = std::max(0.0f, target.y - std::max(at[strike.arm].position.y, hand.y));
  const float tooLow = std::max(0.0f, hand.y - kStoops - target.y);
  target.y += tooLow - tooHigh;
  bendTo(p, at, strike.arm, target);
  strike.tilt(p, at, ball, tooHigh + tooLow);
}

Posture contactOf(const Controller::State& state, const Clip& clip) {
  const Posture contact = clip.at(clip.zero);
  return state.isMirrored ? contact.mirrored() : contact;
}

}  // namespace

void Animator::Parts::meetBall(Posture& p, const Play& play) const {
  const Controller::State& s = stateOf(0, play);
  const Clip* const clip = s.parts.front().clip;
  if (!clip) return;
  const bool hasBat = holdsBat(p);
  const float share = shareOfWay(*clip, hasBat, clip->zero + clip->take.at - play.time * clip->length, 1, 1);
  if (share <= 0) return;
  const vec3 ball = animator.object.worldPose().undo(*meeting.ruled);
  if (hasBat) return strikeBall(p, contactOf(s, *clip), ball, share);
  catchBall(p, p.joints(), *clip, ball, share);
}

void Animator::Parts::meetBall(Posture& p, const PlaySeen& seen) const {
  const Play& play = seen.play;
  const Controller::State& s = stateOf(0, play);
  const Clip* clip = s.parts.front().clip;
  if (!clip) return;
  if (clip->seen) clip = clip->seen.get();
  const bool hasBat = holdsBat(p);
  const float meets = clip->zero + clip->take.at, before = meets - play.time * clip->length;
  const float pace = std::max(0.1f, paceToContact(seen, *clip));
  const float share = shareOfWay(*clip, hasBat, before, pace, play.rate * clip->length);
  if (share <= 0) return;
  // Whoever runs to the ball reaches for it where it will be from him, not ahead of himself. A catcher comes to a
  // stand.
  const float runsOn = hasBat || clip->take.hand != Joint::count ? 1 : 0.5f;
  const vec3 ball = animator.placeSeen().undo(*meeting.seen - groundWay * runsOn * std::max(0.0f, before / pace));
  if (hasBat) return showStrike(p, contactOf(s, *clip), ball, share);
  PlaySeen then = seen;
  then.play.time = meets / clip->length;
  catchBall(p, postureOfClips(then).joints(), *clip, ball, share);
}

}  // namespace engine
