#pragma once

#include "synth.hpp"

/// Instruments, one note at a time.
namespace synth {

/// "A4" is 440 Hz, "C#5" the black key above C5.
float pitch(const std::string& note);

Signal piano(float hertz, float seconds, engine::Random& random);
Signal plucked(float hertz, float seconds, float brightness, engine::Random& random);
Signal flute(float hertz, float seconds, engine::Random& random);
Signal strings(float hertz, float seconds, engine::Random& random);
/// A section of horns and trombones.
Signal brass(float hertz, float seconds, engine::Random& random);
Signal bass(float hertz, float seconds);
Signal bell(float hertz, float seconds);

// A drum with two skins, played with sticks: the deep one, the high one, and both.
Signal drumLow(engine::Random& random);
Signal drumHigh(engine::Random& random);
Signal shaker(engine::Random& random);
Signal timpani(float hertz);

}  // namespace synth
