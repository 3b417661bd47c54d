#include "instruments.hpp"

#include <algorithm>
#include <string>

#include "engine/maths.hpp"

namespace synth {

float pitch(const std::string& note) {
  constexpr int kSteps[] = {9, 11, 0, 2, 4, 5, 7};  // semitones of A to G above C
  const bool sharp = note[1] == '#';
  const int step = kSteps[note[0] - 'A'] + sharp + 12 * (note[sharp ? 2 : 1] - '0');
  return 440 * std::pow(2.0f, static_cast<float>(step - 57) / 12);
}

Signal piano(float hertz, float seconds, engine::Random& random) {
  std::vector<Mode> modes;
  for (int k = 1; k <= 14 && hertz * static_cast<float>(k) < 9000; ++k) {
    const auto n = static_cast<float>(k);
    // The overtones of stiff strings are a little too high. A note also has two or three strings that are not quite in
    // tune with each other.
    const float partial = hertz * n * std::sqrt(1 + 0.0004f * n * n),
                decay = 4.5f / (1 + 0.35f * n) * std::sqrt(262 / hertz);
    const float loud = 1 / (n * std::sqrt(n));
    modes.push_back({partial * 0.9994f, decay, loud});
    modes.push_back({partial * 1.0007f, decay * 0.7f, loud * 0.8f});
  }
  Signal sound = strike(modes, 0.0016f, seconds);
  Signal hammer = noise(0.03f, random);
  mix(sound, fadeAway(apply(hammer, Filter::lowPass(700)), 0.03f), 0, 0.05f);
  const std::size_t release = std::min(sound.size(), samples(0.12f));
  for (std::size_t i = 0; i < release; ++i)
    sound[sound.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(release);
  return sound;
}

Signal plucked(float hertz, float seconds, float brightness, engine::Random& random) {
  const float length = kRate / hertz - 0.5f;
  const auto whole = static_cast<std::size_t>(length);
  const float part = length - static_cast<float>(whole), stretch = (1 - part) / (1 + part);
  Signal string(whole);
  for (float& s : string) s = random.value() * 2 - 1;
  // The string is plucked at a fifth of its length, so that every fifth overtone is missing.
  const Signal before = string;
  for (std::size_t i = 0; i < whole; ++i) string[i] -= before[(i + whole * 4 / 5) % whole];
  apply(string, Filter::lowPass(1200 + 6000 * brightness));
  Signal sound = silence(seconds);
  float last = 0, tuned = 0, tunedIn = 0;
  const float loss = std::pow(0.001f, 1 / (hertz * (1.2f + 160 / hertz * 4)));
  for (std::size_t i = 0, at = 0; i < sound.size(); ++i) {
    const float out = string[at];
    const float soft = 0.5f * (out + last) * loss;
    last = out;
    tuned = stretch * (soft - tuned) + tunedIn;
    tunedIn = soft;
    string[at] = tuned;
    if (++at == whole) at = 0;
    const float rest = static_cast<float>(sound.size() - i) / kRate;
    sound[i] = out * std::min(1.0f, rest / 0.05f);
  }
  return sound;
}

Signal flute(float hertz, float seconds, engine::Random& random) {
  Signal sound = silence(seconds);
  Filter air = Filter::bandPass(hertz * 2, 1.5f);
  float phase = 0;
  for (std::size_t i = 0; i < sound.size(); ++i) {
    const float t = static_cast<float>(i) / kRate, rest = seconds - t;
    const float vibrato = engine::clamp01((t - 0.18f) * 4);
    phase +=
        2 * kPi * hertz * (1 + 0.006f * vibrato * std::sin(2 * kPi * 5.2f * t) - 0.02f * std::exp(-t * 40)) / kRate;
    const float loud = std::min({1.0f, t / 0.05f, rest / 0.07f}) * (1 + 0.12f * vibrato * std::sin(2 * kPi * 5.2f * t));
    const float tone =
        std::sin(phase) + 0.35f * std::sin(2 * phase) + 0.12f * std::sin(3 * phase) + 0.04f * std::sin(4 * phase);
    sound[i] = loud * (0.6f * tone + 0.22f * air(random.value() * 2 - 1));
  }
  return sound;
}

Signal strings(float hertz, float seconds, engine::Random& random) {
  Signal sound = silence(seconds);
  for (int k = 0; k < 5; ++k) {
    float phase = random.value();
    const float step = hertz * (1 + random.range(-0.004f, 0.004f)) / kRate;
    for (float& s : sound) {
      phase += step;
      if (phase >= 1) phase -= 1;
      s += phase - 0.5f;
    }
  }
  apply(apply(sound, Filter::lowPass(1900)), Filter::lowPass(3600));
  for (std::size_t i = 0; i < sound.size(); ++i) {
    const float t = static_cast<float>(i) / kRate;
    sound[i] *= 0.4f * std::min({1.0f, t / 0.25f, (seconds - t) / 0.3f});
  }
  return sound;
}

Signal brass(float hertz, float seconds, engine::Random& random) {
  Signal sound = silence(seconds);
  for (int k = 0; k < 3; ++k) {
    float phase = random.value();
    const float step = hertz * (1 + random.range(-0.002f, 0.002f)) / kRate;
    for (float& s : sound) {
      phase += step;
      if (phase >= 1) phase -= 1;
      s += phase - 0.5f;
    }
  }
  // The tone of a horn is bright only after a moment.
  Filter lips = Filter::lowPass(500);
  for (std::size_t i = 0; i < sound.size(); ++i) {
    const float t = static_cast<float>(i) / kRate, rest = seconds - t;
    const float blown = std::min({1.0f, t / 0.09f, rest / 0.12f});
    if (i % 64 == 0) lips.moveTo(Filter::lowPass(350 + hertz + 1500 * blown));
    sound[i] = 0.5f * blown * lips(sound[i]);
  }
  return sound;
}

Signal bass(float hertz, float seconds) {
  Signal sound = silence(seconds);
  float phase = 0;
  for (std::size_t i = 0; i < sound.size(); ++i) {
    const float t = static_cast<float>(i) / kRate;
    phase += 2 * kPi * hertz / kRate;
    const float bright = std::exp(-t * 9);
    const float tone =
        std::sin(phase) + (0.15f + 0.5f * bright) * std::sin(2 * phase) + 0.4f * bright * std::sin(3 * phase);
    sound[i] = tone * std::min({1.0f, t / 0.006f, (seconds - t) / 0.04f}) * std::exp(-t * 1.6f);
  }
  saturate(sound, 1.3f);
  return sound;
}

Signal bell(float hertz, float seconds) {
  return strike({{hertz * 0.5f, seconds, 0.35f},
                 {hertz, seconds * 0.9f, 1},
                 {hertz * 1.003f, seconds * 0.8f, 0.5f},
                 {hertz * 1.19f, seconds * 0.6f, 0.35f},
                 {hertz * 1.5f, seconds * 0.45f, 0.3f},
                 {hertz * 2, seconds * 0.5f, 0.5f},
                 {hertz * 2.74f, seconds * 0.3f, 0.3f},
                 {hertz * 3.76f, seconds * 0.2f, 0.2f}},
                0.0002f, seconds);
}

Signal drumLow(engine::Random& random) {
  Signal sound = silence(0.42f);
  float phase = 0;
  for (std::size_t i = 0; i < sound.size(); ++i) {
    // A loose skin gives way first, so the tone starts lower and then rises to its own.
    const float t = static_cast<float>(i) / kRate;
    phase += 2 * kPi * (68 + 62 * std::exp(-t * 28)) / kRate;
    sound[i] = std::sin(phase) * std::exp(-t * 11) + 0.35f * std::sin(phase * 1.59f) * std::exp(-t * 24);
  }
  Signal stick = noise(0.02f, random);
  mix(sound, fadeAway(apply(stick, Filter::lowPass(2200)), 0.02f), 0, 0.5f);
  return sound;
}
Signal drumHigh(engine::Random& random) {
  Signal sound = strike({{318, 0.11f, 1}, {506, 0.08f, 0.7f}, {682, 0.07f, 0.5f}, {931, 0.05f, 0.4f}}, 0.0007f, 0.16f);
  Signal cane = noise(0.02f, random);
  mix(sound, fadeAway(apply(cane, Filter::bandPass(3600, 0.9f)), 0.016f), 0, 0.9f);
  return sound;
}
Signal timpani(float hertz) {
  return strike(
      {{hertz, 1.5f, 1}, {hertz * 1.5f, 1.1f, 0.6f}, {hertz * 1.98f, 0.8f, 0.35f}, {hertz * 2.44f, 0.5f, 0.2f}}, 0.003f,
      1.6f);
}
Signal shaker(engine::Random& random) {
  Signal sound = noise(0.07f, random);
  return fadeAway(apply(sound, Filter::highPass(5200)), 0.05f, 0.012f);
}

}  // namespace synth
