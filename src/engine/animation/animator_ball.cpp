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
/// The middle of the blade, in metres from the upper hand.
constexpr float kMiddle = 0.52f;

bool holdsBat(const Posture& p) { return std::max(p.rightHolds, p.leftHolds) > 0.01f; }

/// How much of the way to the ball the body has gone, so many seconds of the clip `before` it gets there.
float shareOfWay(const Clip& clip, bool hasBat, float before) {
  const Clip::Take& take = clip.take;
  const float meets = clip.zero + take.at, comes = hasBat ? std::min(meets, 0.2f) : meets;
  const float goes = hasBat ? 0.3f : take.hand != Joint::count ? 0.25f : std::max(0.1f, clip.length - meets);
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

/// Moves the bat to the ball, as the rules have it. The body goes half of the way while the feet stay, and the arms do
/// the rest.
void strikeBall(Posture& p, const Posture& contact, vec3 ball, float share) {
  constexpr float kFarthest = 0.7f;
  const Lead lead(p);
  const Pose blade = contact.joints()[lead.bat];
  const float fromHands = std::clamp(-blade.undo(ball).y, kBladeFrom, kBladeTo);
  vec3 way = ball - blade.apply({0, -fromHands, 0});
  way *= share * std::min(1.0f, kFarthest / std::max(kFarthest, glm::length(way)));

  FigurePose at = p.joints();
  const vec3 hand = at[lead.hand].position;
  moveHips(p, at, {way.x * 0.5f, 0.5f * std::min(0.0f, way.y), way.z * 0.5f}, at[Joint::footR].position,
           at[Joint::footL].position);
  const vec3 shoulder = at[lead.arm].position, reach = hand + way - shoulder;
  vec3 target = shoulder + reach * std::max(1.0f, kNearest / std::max(0.01f, glm::length(reach)));
  // For a high ball the hands do not go above the shoulders. The blade is raised instead.
  const float tooHigh = std::max(0.0f, target.y - std::max(shoulder.y, hand.y));
  target.y -= tooHigh;
  bendTo(p, at, lead.arm, target);
  if (tooHigh <= 0) return;
  // Turned as at the contact: a bat that has swung on would have to go back to point at the ball.
  const quat hanging = at[lead.bat].rotation;
  const vec3 toe = blade.rotation * vec3(0, -1, 0), toBall = ball - at[lead.bat].position;
  const float tilts = clamp01(tooHigh / 0.2f) * inverseLerp(0.15f, kBladeFrom, glm::length(toBall));
  const quat tilt = glm::slerp(kNoTurn, glm::rotation(toe, unit(toBall)), tilts);
  closeHand(p, at, lead.hand, tilt * toe);
  p[lead.bat] = glm::conjugate(at[lead.hand].rotation) * tilt * hanging;
}

/// How pictures change a stroke so that it meets the ball. Arms and bat swing as they do in the clip, but higher or
/// lower, and the man stands elsewhere.
struct Aim {
  vec3 body{0};         // how far he moves, in metres
  quat arms = kNoTurn;  // turns both arms about his shoulders,
  quat bat = kNoTurn;   // and the bat in its own way
};

vec3 shouldersOf(const FigurePose& at) { return (at[Joint::armR].position + at[Joint::armL].position) / 2.0f; }

/// Where the upper hand holds a bat whose toe points there, so that no elbow folds and both hands reach the handle.
vec3 inReach(const FigurePose& at, const Lead& lead, vec3 top, vec3 toe) {
  constexpr float kNearest = 0.52f, kFarthest = 0.58f;  // metres from the shoulder to the palm
  const auto keep = [&](vec3 shoulder, vec3 hand) {
    const vec3 way = hand - shoulder;
    const float length = std::max(0.01f, glm::length(way));
    return shoulder + way * (std::clamp(length, kNearest, kFarthest) / length);
  };
  const vec3 upper = at[lead.arm].position;
  const vec3 lower = at[lead.arm == Joint::armL ? Joint::armR : Joint::armL].position;
  for (int round = 0; round < 3; ++round) {
    const vec3 second = top + toe * kHandsApart;
    top = keep(upper, top + keep(lower, second) - second);
  }
  return top;
}

/// Finds out how a stroke gets to a ball, from its posture at the contact.
class Aiming {
 public:
  /// A bat that blocks hardly moves; any other one `isSwung`.
  Aiming(const Posture& contact, bool isSwung) : at_(contact.joints()), lead_(contact), isSwung_(isSwung) {
    const Pose& bat = at_[lead_.bat];
    shoulders_ = shouldersOf(at_);
    hands_ = bat.position - shoulders_;
    toe_ = bat.rotation * vec3(0, -1, 0);
    edge_ = bat.rotation * vec3(1, 0, 0);
    middle_ = hands_ + toe_ * kMiddle;
  }

  /// He rises or sinks a little, the arms do the rest of the height, and he steps to where the ball then is.
  Aim hit(vec3 ball) const {
    constexpr float kRises = 0.06f, kSinks = 0.18f, kSteps = 1.1f;  // metres
    constexpr float kLowest = -60, kHighest = 100;                  // degrees
    Aim aim;
    aim.body.y = std::clamp(0.35f * (ball.y - (shoulders_ + middle_).y), -kSinks, std::min(kRises, roomToRise()));
    aim.body += limited(flat(ball - raise(aim, ball.y, kLowest, kHighest)), kSteps);
    return aim;
  }

  /// The bat comes near from the side on which it is, and leaves the ball `beside` its middle. The man stays where he
  /// is, since the ball may still hit him.
  Aim miss(vec3 ball, float beside) const {
    constexpr float kLeans = 0.12f, kTurns = 25;  // metres and degrees
    ball -= edge_ * std::copysign(beside, glm::dot(edge_, ball - shoulders_ - middle_));
    const auto headingOf = [](vec3 way) { return glm::degrees(std::atan2(way.x, way.z)); };
    const float turn = std::remainder(headingOf(ball - shoulders_) - headingOf(middle_), 360.0f);
    Aim aim;
    aim.arms = aim.bat = glm::angleAxis(glm::radians(std::clamp(turn, -kTurns, kTurns)), kUp);
    aim.body = limited(flat(ball - raise(aim, ball.y, -kTurns, kTurns)), kLeans);
    return aim;
  }

 private:
  static vec3 limited(vec3 way, float most) { return way * std::min(1.0f, most / std::max(most, glm::length(way))); }

  /// How far the hips can rise until one leg is almost straight.
  float roomToRise() const {
    constexpr float kLeg = 0.875f;  // metres from the hip joint to the ankle
    float room = 1;
    for (const auto& [thigh, foot] : {std::pair{Joint::thighR, Joint::footR}, {Joint::thighL, Joint::footL}}) {
      const vec3 way = at_[thigh].position - at_[foot].position, aside = flat(way);
      room = std::min(room, std::sqrt(std::max(0.0f, kLeg * kLeg - glm::dot(aside, aside))) - way.y);
    }
    return std::max(0.0f, room);
  }

  /// Raises or lowers arms and bat until the middle of the blade is at this height. Returns where it is.
  vec3 raise(Aim& aim, float height, float lowest, float highest) const {
    const Aim before = aim;
    const auto turn = [&](float degrees) {
      // For a high ball a hanging bat that is swung comes up faster than the arms, so that the hands stay below the
      // eyes. Else it goes on hanging.
      constexpr float kRaised = 45;  // degrees
      const float most = std::min(degrees, kRaised);
      const float hangs = std::abs(toe_.y) * (degrees > 0 && isSwung_ ? -most : 0.75f * most);
      const vec3 axis = glm::cross(unit(flat(middle_)), kUp);
      aim.arms = before.arms * glm::angleAxis(glm::radians(degrees), axis);
      aim.bat = before.bat * glm::angleAxis(glm::radians(degrees - hangs), axis);
      const vec3 toe = aim.bat * toe_;
      return inReach(at_, lead_, shoulders_ + aim.arms * hands_, toe) + toe * kMiddle + aim.body;
    };
    for (int i = 0; i < 12; ++i) {
      const float middle = (lowest + highest) / 2;
      (turn(middle).y < height ? lowest : highest) = middle;
    }
    return turn((lowest + highest) / 2);
  }

  FigurePose at_;
  Lead lead_;
  bool isSwung_;
  // From the middle between the shoulders to the upper hand and to the middle of the blade; where the toe points, and
  // one edge.
  vec3 shoulders_, hands_, middle_, toe_, edge_;
};

/// How far hips and trunk turn with a stroke that sends the ball beside its usual way: to the left at the contact, and
/// as the bat swings on. In degrees.
struct Turn {
  float contact = 0, after = 0;

  /// `swings` is the way of the blade at the contact, and `toe` where it points there. One that lies across swings
  /// round him by itself.
  Turn(vec3 swings, vec3 toe, vec3 push, vec3 goes) {
    constexpr float kContact = 40, kAfter = 60;
    const auto fromSwing = [swings](vec3 way) {
      return std::remainder(glm::degrees(std::atan2(way.x, way.z) - std::atan2(swings.x, swings.z)), 360.0f);
    };
    contact = std::clamp(fromSwing(push), -kContact, kContact);
    // A ball that is only helped on its way backwards is not followed.
    const float aside = fromSwing(goes);
    after = std::clamp(aside, -kAfter, kAfter) * glm::smoothstep(125.0f, 85.0f, std::abs(aside));
    after = glm::mix(contact, after, std::abs(toe.y));
  }

  void apply(Posture& p, float seconds) const {
    constexpr float kHips = 0.3f;  // their share of it
    const float turn = seconds < 0 ? contact * glm::smoothstep(-0.3f, 0.0f, seconds)
                                   : glm::mix(contact, after, glm::smoothstep(0.0f, 0.16f, seconds)) *
                                         glm::smoothstep(0.9f, 0.45f, seconds);
    const auto round = [turn](float share) { return glm::angleAxis(glm::radians(turn * share), kUp); };
    FigurePose at = p.joints();
    const vec3 right = at[Joint::footR].position, left = at[Joint::footL].position;
    const quat hips = p[Joint::hips] = round(kHips) * p[Joint::hips];
    p[Joint::spine] = glm::conjugate(hips) * round(1 - kHips) * hips * p[Joint::spine];
    moveHips(p, at, vec3(0), right, left);
  }
};

/// Changes a stroke by what brings it to the ball, so many `seconds` after the contact.
void swing(Posture& p, const Aim& aim, float seconds) {
  const float moved = seconds < 0 ? glm::smoothstep(-0.45f, -0.06f, seconds) : glm::smoothstep(0.8f, 0.1f, seconds);
  const float aimed = seconds < 0 ? glm::smoothstep(-0.3f, 0.0f, seconds) : glm::smoothstep(0.4f, 0.0f, seconds);
  FigurePose at = p.joints();
  const vec3 step = flat(aim.body) * moved;
  moveHips(p, at, aim.body * moved, at[Joint::footR].position + step, at[Joint::footL].position + step);
  const Lead lead(p);
  const vec3 shoulders = shouldersOf(at);
  const vec3 top = shoulders + glm::slerp(kNoTurn, aim.arms, aimed) * (palm(at, lead.hand) - shoulders);
  const quat bat = glm::slerp(kNoTurn, aim.bat, aimed) * at[lead.bat].rotation;
  const vec3 toe = bat * vec3(0, -1, 0);
  holdBat(p, at, glm::mix(top, inReach(at, lead, top, toe), aimed), bat);
}

Posture contactOf(const Controller::State& state, const Clip& clip, float later = 0) {
  const Posture contact = clip.at(clip.zero + later);
  return state.isMirrored ? contact.mirrored() : contact;
}

}  // namespace

void Animator::Parts::meetBall(Posture& p, const Play& play) const {
  const Controller::State& s = stateOf(0, play);
  const Clip* const clip = s.parts.front().clip;
  if (!clip) return;
  const bool hasBat = holdsBat(p);
  const float share = shareOfWay(*clip, hasBat, clip->zero + clip->take.at - play.time * clip->length);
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
  const bool hasBat = holdsBat(p), isTaken = clip->take.hand != Joint::count;
  const float meets = clip->zero + clip->take.at, before = meets - play.time * clip->length;
  const float pace = std::max(0.1f, paceToContact(seen, *clip));
  // Whoever runs to the ball reaches for it where it will be from him, not ahead of himself. A catcher comes to a
  // stand.
  const float runsOn = hasBat || isTaken ? 1 : 0.5f;
  const vec3 ball = animator.placeSeen().undo(*meeting.seen - seenWay * runsOn * std::max(0.0f, before / pace));
  if (hasBat) {
    Posture contact = contactOf(s, *clip);
    constexpr float kAround = 0.02f, kSwung = 3.5f;  // seconds, and metres a second
    const auto bladeAt = [&](float later) {
      return contactOf(s, *clip, later).joints()[Lead(contact).bat].apply({0, -kMiddle, 0});
    };
    const vec3 swings = (bladeAt(kAround) - bladeAt(-kAround)) / (2 * kAround);
    if (meeting.goes != vec3(0)) {
      const auto way = [&](vec3 v) { return glm::conjugate(animator.placeSeen().rotation) * v; };
      const vec3 toe = contact.joints()[Lead(contact).bat].rotation * vec3(0, -1, 0);
      const Turn turn(swings, toe, way(meeting.push), way(meeting.goes));
      turn.apply(contact, 0);
      turn.apply(p, -before / pace);
    }
    const Aiming aiming(contact, glm::length(swings) > kSwung);
    return swing(p, meeting.beside > 0 ? aiming.miss(ball, meeting.beside) : aiming.hit(ball), -before / pace);
  }
  const float share = shareOfWay(*clip, hasBat, before);
  if (share <= 0) return;
  PlaySeen then = seen;
  then.play.time = meets / clip->length;
  catchBall(p, postureOfClips(then).joints(), *clip, ball, share);
}

}  // namespace engine
