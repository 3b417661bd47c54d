#pragma once

#include <vector>

#include "engine/graphics/renderer.hpp"

namespace engine {

/// A cloud of many small pictures that fly and fade, such as dust, rain, confetti or fireworks.
class Particles : public Renderer {
 public:
  /// A range from which each particle gets a random value.
  struct Range {
    float from = 0, to = 0;
  };

  MaterialPtr material;  // null gives soft round dots
  int most = 500;
  float rate = 20;     // new particles per second
  int burst = 0;       // particles that appear at once when it starts
  float duration = 0;  // seconds in which particles appear; 0 for no end
  bool playsWhenShown = true;
  Range life{1, 1.5f};
  Range speed{1, 2};
  float spread = 20;  // degrees around the object's forward direction
  vec3 area{0};       // full size of the box in which they start
  Range size{0.1f, 0.2f};
  float growth = 0;  // change of size over a life, as a share
  Range spin{0, 0};  // degrees a second
  vec3 gravity{0, -9.8f, 0};
  float drag = 0;                       // share of the speed lost in a second
  float stretch = 0;                    // draws each particle as long as it flies in so many seconds, as for rain
  std::vector<Color> colors{Color(1)};  // each particle gets one of them
  Range fade{0.1f, 0.7f};               // the part of its life in which a particle is fully visible
  /// If true, the particles also move while game time stands still.
  bool inRealTime = false;

  void play();
  void stop();  // ends the emission; particles in the air live on
  void clear();
  bool isPlaying() const { return playing_; }
  int count() const { return static_cast<int>(particles_.size()); }
  /// Moves the particles on by so many seconds.
  void advance(float seconds);

  Bounds boundsAt(const Pose& place) const override;
  void addTo(DrawList& list) const override;

  void configure(const Attributes& attributes) override;

 private:
  struct Particle {
    vec3 position, velocity;
    float age, life, size, turn, spin;
    Color color;
  };
  void enable() override;
  void update() override;
  void emit();

  std::vector<Particle> particles_;
  bool playing_ = false;
  float time_ = 0, due_ = 0;
};

}  // namespace engine
