#pragma once

#include <cmath>
#include <vector>

#include "engine/random.hpp"

/// The parts that sounds are made of: noise, tones of things that are struck, filters, and echoes of rooms.
namespace synth {

inline constexpr int kRate = 44100;
inline constexpr float kPi = 3.14159265f;

using Signal = std::vector<float>;
struct Stereo {
  Signal left, right;
};

inline std::size_t samples(float seconds) { return static_cast<std::size_t>(std::max(0.0f, seconds) * kRate); }
inline float gain(float decibels) { return std::pow(10.0f, decibels / 20); }

/// A second-order filter. It keeps a state between two samples, so use a new one for each signal.
class Filter {
 public:
  static Filter lowPass(float hertz, float q = 0.707f);
  static Filter highPass(float hertz, float q = 0.707f);
  /// Keeps the frequencies around `hertz` as loud as they are, and makes the others softer.
  static Filter bandPass(float hertz, float q);
  static Filter peak(float hertz, float q, float decibels);
  static Filter highShelf(float hertz, float decibels);

  float operator()(float in) {
    const float out = b0 * in + z1;
    z1 = b1 * in - a1 * out + z2;
    z2 = b2 * in - a2 * out;
    return out;
  }
  /// Changes the filter without losing its state, so that there is no click.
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
/// Lets the signal rise for `attack` seconds and then fade. After `decay` seconds it has a thousandth of its level.
Signal& fadeAway(Signal& signal, float decay, float attack = 0);

/// One of the tones that a thing has when it is struck.
struct Mode {
  float hertz;
  float decay;  // seconds until it has a thousandth of its level
  float level;
};
/// The sound of a thing with these tones that is struck. The shorter the contact, the brighter it sounds. Times are in
/// seconds.
Signal strike(const std::vector<Mode>& modes, float contact, float seconds);

/// Adds `what` to a signal, beginning at `at` seconds. The signal becomes longer if it must.
void mix(Signal& into, const Signal& what, float at = 0, float level = 1);
void mix(Stereo& into, const Signal& what, float at, float level, float side);  // -1 left, 1 right
void mix(Stereo& into, const Stereo& what, float at = 0, float level = 1);

/// The echo of a place. It begins after `delay` seconds and ends after `seconds`. `brightness` says how much it keeps
/// of the high tones.
struct Room {
  float delay, seconds, brightness, level;
};
Signal reverberated(const Signal& dry, const Room& room);
Stereo reverberated(const Stereo& dry, const Room& room);

/// Makes a sound of this length that can be repeated: what goes beyond the end is mixed into the beginning.
Signal looped(const Signal& longer, float seconds);

/// Changes the loudness so that the highest peak has this level. 0 decibels is the highest that a file can hold.
void level(Signal& signal, float decibels);
void level(Stereo& signal, float decibels);
/// Rounds off the peaks instead of cutting them.
void saturate(Signal& signal, float drive);

}  // namespace synth
