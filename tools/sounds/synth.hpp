#pragma once

#include <cmath>
#include <string>
#include <vector>

#include "engine/random.hpp"

/// What sounds are made from: noise, things that ring when struck, filters, rooms.
namespace synth {

inline constexpr int kRate = 44100;
inline constexpr float kPi = 3.14159265f;

using Signal = std::vector<float>;
struct Stereo {
  Signal left, right;
};

inline std::size_t samples(float seconds) { return static_cast<std::size_t>(std::max(0.0f, seconds) * kRate); }
inline float gain(float decibels) { return std::pow(10.0f, decibels / 20); }

/// One second-order filter, which remembers what went through it.
class Filter {
 public:
  static Filter lowPass(float hertz, float q = 0.707f);
  static Filter highPass(float hertz, float q = 0.707f);
  /// Leaves what lies around `hertz` as loud as it is.
  static Filter bandPass(float hertz, float q);
  static Filter peak(float hertz, float q, float decibels);
  static Filter highShelf(float hertz, float decibels);

  float operator()(float in) {
    const float out = b0 * in + z1;
    z1 = b1 * in - a1 * out + z2;
    z2 = b2 * in - a2 * out;
    return out;
  }
  /// Becomes another filter without forgetting what went through it.
  void moveTo(Filter other) {
    other.z1 = z1, other.z2 = z2;
    *this = other;
  }

 private:
  float b0 = 1, b1 = 0, b2 = 0, a1 = 0, a2 = 0, z1 = 0, z2 = 0;
};
Signal& apply(Signal& signal, Filter filter);

Signal silence(float seconds);
Signal noise(float seconds, engine::Random& random);
/// Dies away to a thousandth in `decay` seconds, after rising for `attack`.
Signal& fadeAway(Signal& signal, float decay, float attack = 0);

/// A way in which a thing swings after a blow.
struct Mode {
  float hertz;
  float decay;  // seconds to a thousandth
  float level;
};
/// A thing that is struck. The shorter the two touch, the brighter it sounds.
Signal strike(const std::vector<Mode>& modes, float contact, float seconds);

/// Adds `what` from a time on, and makes room for it.
void mix(Signal& into, const Signal& what, float at = 0, float level = 1);
void mix(Stereo& into, const Signal& what, float at, float level, float side);  // -1 left, 1 right
void mix(Stereo& into, const Stereo& what, float at = 0, float level = 1);

/// What the surroundings give back: dense after `delay`, gone after `seconds`, duller than what was said.
struct Room {
  float delay, seconds, brightness, level;
};
Signal reverberated(const Signal& dry, const Room& room);
Stereo reverberated(const Stereo& dry, const Room& room);

/// Lets the end run into the beginning.
Signal looped(const Signal& longer, float seconds);

/// So that the loudest place is at `decibels` below the most.
void level(Signal& signal, float decibels);
void level(Stereo& signal, float decibels);
/// Bends peaks instead of cutting them.
void saturate(Signal& signal, float drive);

}  // namespace synth
