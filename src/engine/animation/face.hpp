#pragma once

#include <optional>
#include <string_view>

#include "engine/animation/animator.hpp"
#include "engine/random.hpp"

namespace engine {

class Camera;
class HeadLook;

/// Brings the face of the figure on this object, or just below it, to life: it shows what the played state names,
/// blinks, looks at things and people, and speaks. Only where a camera shows it large enough to be read.
///
/// Eyes and head turn to what everybody watches, or else to what a `HeadLook` follows, to somebody who speaks, who is
/// beside himself or who passes, or to a friend nearby. Who poses for a portrait looks into the camera. Everybody else
/// lets his eyes wander over the ground until something happens. Each man notices a little earlier or later than
/// others, and shows his feelings in his own strength. All of this is in the picture alone: the joints that rules read
/// stay as the clip has them.
class Face : public Component {
 public:
  /// Lets everybody watch a thing in this frame, such as a ball in play, or a man, by the object of his face.
  /// Who holds the ball looks straight ahead.
  static void watch(Object& thing);

  /// Gives the face the calm look of a man, which is the same whenever his name is.
  void belongTo(std::string_view man);
  /// Tells the man what has moved him. He shows it while his clips leave him calm, until it has worn off or he is told
  /// something else.
  void feel(Expression mood);
  /// What a camera sees in the face now; calm while none is near enough, and once a feeling has worn off.
  Expression seen() const;
  /// Lets the man pose for a portrait: while he is calm, he looks into a camera that shows him large.
  void pose() { poses_ = true; }
  /// Lets the man smile while he is calm.
  void smile() { calm_ = FaceShape::of(Expression::smile); }

 private:
  void enable() override;
  void disable() override;
  void lateUpdate() override;

  struct Reader {
    const Camera* lens = nullptr;
    float clearly = 0;        // how well the head is seen, from 0 to 1
    bool isPortrait = false;  // the head fills a good part of the picture
  };
  Reader reader() const;
  bool beginsShot(const Camera& lens);
  void notice(bool atOnce, float seconds);
  float strength() const;
  Pose eyes() const;
  bool hasHandAt(vec3 point, float reach) const;
  bool sees(const Face& other) const;
  Face* findPartner(bool isChatty) const;
  std::optional<vec3> target(const Reader& reader) const;
  void glance(bool isPortrait, float seconds);
  vec2 somewhere(bool isPortrait);
  vec2 withinNeck(vec2 angles) const;
  FaceShape spoken(FaceShape shape) const;
  FaceShape wanted(vec2 way, std::optional<vec3> target) const;
  float blink(float seconds);

  Ref<Animator> animator_;
  Ref<HeadLook> neck_;
  Ref<Face> partner_;  // whom he talks or listens to, or a friend
  Random random_;      // its own, so that other random numbers do not depend on the camera
  FaceShape calm_ = FaceShape::of(Expression::calm), shape_;
  float temper_ = 1;  // how strongly he shows what moves him
  bool poses_ = false;

  // What he has noticed so far: how he feels about it, and what everybody watches.
  Expression shows_ = Expression::calm;
  Ref<Object> watches_;
  float slowness_ = 0, untilNoticed_ = 0;  // seconds
  Expression felt_ = Expression::calm;
  double feltAt_ = 0;
  // When the present shot began, and when he was last seen, by which camera and from where. The camera is only
  // compared, because it may be gone.
  double cutAt_ = -1, readAt_ = -1;
  const Camera* lens_ = nullptr;
  vec3 filmedFrom_{0};
  float untilBlink_ = 0, untilGlance_ = 0;  // seconds
  int steps_ = 0;                           // how many small ones the eyes still make before they rest
  vec3 stood_{0};                           // where the figure was in the last frame
  bool stands_ = true, strains_ = false;    // `strains_`: what he would look at is too far round for him
  // In degrees, right and up.
  vec2 aside_{0}, step_{0};   // how far beside their target the eyes look: for a moment, and while they settle on it
  vec2 wanders_{0};           // where he looks while nothing holds his eyes, from where the clip has turned his head
  vec2 head_{0}, pushed_{0};  // how far the head is turned, and where the neck is pushing it
};

}  // namespace engine
