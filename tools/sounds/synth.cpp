#include "synth.hpp"

#include <algorithm>

namespace synth {

namespace {

struct Corner {
  Corner(float hertz, float q) {
    const float w = 2 * kPi * std::min(hertz, 0.49f * kRate) / kRate;
    cosine = std::cos(w);
    alpha = std::sin(w) / (2 * q);
  }
  float cosine, alpha;
};

}  // namespace

Filter Filter::lowPass(float hertz, float q) {
  const Corner c(hertz, q);
  const float a0 = 1 + c.alpha, b = (1 - c.cosine) / a0;
  Filter f;
  f.b0 = f.b2 = b / 2, f.b1 = b;
  f.a1 = -2 * c.cosine / a0, f.a2 = (1 - c.alpha) / a0;
  return f;
}
Filter Filter::highPass(float hertz, float q) {
  const Corner c(hertz, q);
  const float a0 = 1 + c.alpha, b = (1 + c.cosine) / a0;
  Filter f;
  f.b0 = f.b2 = b / 2, f.b1 = -b;
  f.a1 = -2 * c.cosine / a0, f.a2 = (1 - c.alpha) / a0;
  return f;
}
Filter Filter::bandPass(float hertz, float q) {
  const Corner c(hertz, q);
  const float a0 = 1 + c.alpha;
  Filter f;
  f.b0 = c.alpha / a0, f.b2 = -f.b0, f.b1 = 0;
  f.a1 = -2 * c.cosine / a0, f.a2 = (1 - c.alpha) / a0;
  return f;
}
Filter Filter::peak(float hertz, float q, float decibels) {
  const Corner c(hertz, q);
  const float amplitude = std::sqrt(gain(decibels));
  const float a0 = 1 + c.alpha / amplitude;
  Filter f;
  f.b0 = (1 + c.alpha * amplitude) / a0, f.b2 = (1 - c.alpha * amplitude) / a0;
  f.b1 = f.a1 = -2 * c.cosine / a0;
  f.a2 = (1 - c.alpha / amplitude) / a0;
  return f;
}
Filter Filter::highShelf(float hertz, float decibels) {
  const Corner c(hertz, 0.707f);
  const float a = std::sqrt(gain(decibels)), root = 2 * std::sqrt(a) * c.alpha;
  const float a0 = (a + 1) - (a - 1) * c.cosine + root;
  Filter f;
  f.b0 = a * ((a + 1) + (a - 1) * c.cosine + root) / a0;
  f.b1 = -2 * a * ((a - 1) + (a + 1) * c.cosine) / a0;
  f.b2 = a * ((a + 1) + (a - 1) * c.cosine - root) / a0;
  f.a1 = 2 * ((a - 1) - (a + 1) * c.cosine) / a0;
  f.a2 = ((a + 1) - (a - 1) * c.cosine - root) / a0;
  return f;
}

Signal& apply(Signal& signal, Filter filter) {
  for (float& s : signal) s = filter(s);
  return signal;
}

Signal silence(float seconds) { return Signal(samples(seconds)); }

Signal noise(float seconds, engine::Random& random) {
  Signal signal(samples(seconds));
  for (float& s : signal) s = random.value() * 2 - 1;
  return signal;
}

Signal& fadeAway(Signal& signal, float decay, float attack) {
  const float step = std::pow(0.001f, 1 / (decay * kRate));
  float level = 1;
  const std::size_t rise = samples(attack);
  for (std::size_t i = 0; i < signal.size(); ++i) {
    if (i < rise)
      signal[i] *= static_cast<float>(i) / static_cast<float>(rise);
    else
      signal[i] *= level, level *= step;
  }
  return signal;
}

Signal strike(const std::vector<Mode>& modes, float contact, float seconds) {
  // The push has the shape of half a wave. A tone becomes louder the more of its frequency that contains.
  const std::size_t push = std::max<std::size_t>(2, samples(contact));
  Signal sound(samples(seconds) + push);
  for (const Mode& mode : modes) {
    const float w = 2 * kPi * mode.hertz / kRate, radius = std::pow(0.001f, 1 / (mode.decay * kRate));
    const float a1 = 2 * radius * std::cos(w), a2 = -radius * radius;
    float y1 = 0, y2 = 0;
    for (std::size_t i = 0; i < sound.size(); ++i) {
      const float force = i < push ? std::sin(kPi * static_cast<float>(i) / static_cast<float>(push)) : 0;
      const float y = force * std::sin(w) / static_cast<float>(push) + a1 * y1 + a2 * y2;
      y2 = y1, y1 = y;
      sound[i] += mode.level * y;
    }
  }
  return sound;
}

void mix(Signal& into, const Signal& what, float at, float level) {
  const std::size_t from = samples(at);
  if (into.size() < from + what.size()) into.resize(from + what.size());
  for (std::size_t i = 0; i < what.size(); ++i) into[from + i] += level * what[i];
}
void mix(Stereo& into, const Signal& what, float at, float level, float side) {
  const float angle = (side + 1) * kPi / 4;
  mix(into.left, what, at, level * std::cos(angle));
  mix(into.right, what, at, level * std::sin(angle));
}
void mix(Stereo& into, const Stereo& what, float at, float level) {
  mix(into.left, what.left, at, level);
  mix(into.right, what.right, at, level);
}

namespace {

/// Makes an echo with eight delays that feed each other. After a moment the single echoes cannot be told apart.
Signal tail(const Signal& dry, const Room& room, float spread) {
  constexpr int kLines = 8;
  constexpr float kLengths[kLines] = {0.0297f, 0.0371f, 0.0411f, 0.0437f, 0.0533f, 0.0617f, 0.0701f, 0.0797f};
  Signal lines[kLines];
  std::size_t at[kLines] = {};
  float back[kLines], low[kLines] = {};
  for (int k = 0; k < kLines; ++k) {
    const float length = kLengths[k] * spread;
    lines[k].resize(samples(length));
    back[k] = std::pow(0.001f, length / room.seconds);
  }
  const std::size_t delay = samples(room.delay * spread);
  Signal wet(dry.size() + delay + samples(room.seconds));
  for (std::size_t i = 0; i + delay < wet.size(); ++i) {
    float out[kLines], sum = 0;
    for (int k = 0; k < kLines; ++k) {
      low[k] += room.brightness * (lines[k][at[k]] - low[k]);  // walls and air take away the high tones first
      sum += out[k] = low[k] * back[k];
    }
    const float in = i < dry.size() ? dry[i] : 0;
    for (int k = 0; k < kLines; ++k) {
      lines[k][at[k]] = in + out[k] - sum * 2 / kLines;
      if (++at[k] == lines[k].size()) at[k] = 0;
    }
    wet[i + delay] = (out[0] - out[1] + out[2] - out[3] + out[4] - out[5] + out[6] - out[7]) * 0.35f;
  }
  return wet;
}

}  // namespace

Signal reverberated(const Signal& dry, const Room& room) {
  Signal sound = dry;
  mix(sound, tail(dry, room, 1), 0, room.level);
  return sound;
}
Stereo reverberated(const Stereo& dry, const Room& room) {
  Stereo sound = dry;
  Signal middle = dry.left;
  mix(middle, dry.right);
  mix(sound.left, tail(middle, room, 1), 0, room.level / 2);
  mix(sound.right, tail(middle, room, 1.083f), 0, room.level / 2);
  return sound;
}

Signal looped(const Signal& longer, float seconds) {
  const std::size_t length = samples(seconds);
  Signal loop(longer.begin(), longer.begin() + static_cast<std::ptrdiff_t>(length));
  const std::size_t rest = std::min(longer.size() - length, length);
  for (std::size_t i = 0; i < rest; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(rest) * kPi / 2;
    loop[i] = loop[i] * std::sin(t) + longer[length + i] * std::cos(t);
  }
  return loop;
}

void level(Signal& signal, float decibels) {
  float most = 1e-9f;
  for (const float s : signal) most = std::max(most, std::abs(s));
  for (float& s : signal) s *= gain(decibels) / most;
}
void level(Stereo& signal, float decibels) {
  float most = 1e-9f;
  for (const Signal* side : {&signal.left, &signal.right})
    for (const float s : *side) most = std::max(most, std::abs(s));
  for (Signal* side : {&signal.left, &signal.right})
    for (float& s : *side) s *= gain(decibels) / most;
}

void saturate(Signal& signal, float drive) {
  const float whole = std::tanh(drive);
  for (float& s : signal) s = std::tanh(s * drive) / whole;
}

}  // namespace synth
