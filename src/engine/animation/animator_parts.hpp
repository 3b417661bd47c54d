#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/animation/animator.hpp"
#include "engine/animation/clip.hpp"
#include "engine/animation/controller.hpp"
#include "engine/animation/footing.hpp"

namespace engine {

/// A state while it is being played.
struct Play {
  int state = 0;
  float time = 0;       // in lengths, counting loops
  float rate = 0;       // lengths a second
  float nextWay = 0;    // when a way that waits for its time may open
  float tried = -1e9f;  // when its ways were last found closed
  int drawn = 0;        // which of the clips that chance chooses from
  bool rests = false;   // plain objects have been brought to its end
};

/// The shares of a state's clips at the present parameters.
struct Mix {
  struct Share {
    const Clip* clip;
    float weight;
  };
  std::array<Share, 4> shares{};
  int count = 0;
};

struct Animator::Parts {
  struct Layer {
    Play now, coming;
    bool enters = false;
    float blended = 0, blend = 0;
    float weight = 1;
    /// A change that was cut short goes on from the posture of that moment.
    bool fromFrozen = false;
    Posture frozen;
  };

  explicit Parts(Animator& owner) : animator(owner) {}

  Animator& animator;
  const Controller* controller = nullptr;
  std::vector<float> values;
  /// Parameters set since the last frame, as in `Controller::State::cares`.
  std::uint64_t changed = ~std::uint64_t{0};
  std::vector<Layer> layers;

  // The machine.
  void reset();
  void set(AnimName name, float value);
  float get(AnimName name) const;
  void measureGround(float seconds);
  void step(float seconds);
  const Controller::State& stateOf(int layer, const Play& play) const {
    return controller->layers[static_cast<std::size_t>(layer)].states[static_cast<std::size_t>(play.state)];
  }
  const Controller::State& latestState() const {
    return stateOf(0, layers.front().enters ? layers.front().coming : layers.front().now);
  }
  AnimatorState tell(int layer, const Play& play) const;
  void go(int layer, int state, float time, float blend);
  void take(const Moment& moment);

  // What is seen.
  Mix mix(const Controller::State& state, const Play& play) const;
  void movePlainObjects(int layer);
  void setRate(int layer, Play& play);
  const FigurePose& figure();
  void forgetFigure();

  FigurePose joints;
  bool jointsKnown = false;
  std::vector<Ref<JointObject>> followers;
  float headRight = 0, headUp = 0;
  std::array<float, 5> manner{};
  Footing footing;
  struct Pull {
    Joint end;
    Pose target;
    float weight, turnWeight;
  };
  std::vector<Pull> pulls;
  struct Meeting {
    vec3 point{0};
    int state = kNone;  // the one that plays the stroke
    static constexpr int kNone = -1, kNext = -2;
  } meeting;
  vec3 lastPlace{0};
  float groundSpeed = 0;
  /// Where it goes on after it has shown moments of the past.
  std::shared_ptr<const Moment> present;

 private:
  void stepLayer(int layer, float seconds);
  int draw(const Controller::State& state);
  std::map<const Controller::State*, int> lastDrawn;
  void callEvents(const Controller::State& state, const Play& play, float from);
  bool takeWay(int layer, std::uint64_t since);
  bool holds(const Controller::Condition& condition) const;
  void apply(const std::vector<Controller::Condition>& changes);
  void moveRoot(int layer, const Play& play, float from);
  Posture postureOfLayers() const;
  void followBat(Posture& posture);
  void apply(const Pull& pull, Posture& posture);
  Posture posture(int layer) const;
  Posture postureOf(int layer, const Play& play) const;
  void meetBall(Posture& posture, const Play& play) const;
  void catchBall(Posture& posture, vec3 ball, float share, Joint hand) const;
};

struct Animator::Moment {
  std::vector<float> values;
  std::vector<Parts::Layer> layers;
  Parts::Meeting meeting;
  float groundSpeed, headRight, headUp;
};

}  // namespace engine
