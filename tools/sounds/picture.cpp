#include "picture.hpp"

#include <algorithm>
#include <cmath>
#include <complex>

#include "engine/graphics/texture.hpp"

namespace {

constexpr int kWidth = 900, kWave = 120, kOctave = 48, kOctaves = 8, kSpectrum = kOctave * kOctaves;
constexpr std::size_t kWindow = 2048;

void transform(std::vector<std::complex<float>>& a) {
  const std::size_t n = a.size();
  for (std::size_t i = 1, j = 0; i < n; ++i) {
    std::size_t bit = n >> 1;
    for (; j & bit; bit >>= 1) j ^= bit;
    if (i < (j ^= bit)) std::swap(a[i], a[j]);
  }
  for (std::size_t length = 2; length <= n; length <<= 1) {
    const auto step = std::polar(1.0f, -2 * 3.14159265f / static_cast<float>(length));
    for (std::size_t i = 0; i < n; i += length) {
      std::complex<float> w = 1;
      for (std::size_t k = 0; k < length / 2; ++k, w *= step) {
        const auto u = a[i + k], v = a[i + k + length / 2] * w;
        a[i + k] = u + v, a[i + k + length / 2] = u - v;
      }
    }
  }
}

engine::Pixel heat(float t) {
  const auto part = [](float v) { return static_cast<std::uint8_t>(255 * std::clamp(v, 0.0f, 1.0f)); };
  return {part(t * 2.2f - 0.5f), part(t * 2.2f - 1.2f), part(t < 0.5f ? t * 1.6f : 1.3f - t), 255};
}

}  // namespace

void drawSound(const engine::Wave& wave, const std::filesystem::path& file) {
  const std::size_t count = wave.samples.size() / static_cast<std::size_t>(wave.channels);
  const auto sample = [&](std::size_t i) {  // 0 outside the sound
    return i < count ? static_cast<float>(wave.samples[i * static_cast<std::size_t>(wave.channels)]) / 32768 : 0.0f;
  };
  engine::Texture picture("sound", kWidth, kWave + kSpectrum, {0, 0, 0, 255});
  for (int x = 0; x < kWidth; ++x) {
    const std::size_t from = count * static_cast<std::size_t>(x) / kWidth,
                      to = count * static_cast<std::size_t>(x + 1) / kWidth;
    float most = 0;
    for (std::size_t i = from; i < std::max(to, from + 1); ++i) most = std::max(most, std::abs(sample(i)));
    for (int y = 0; y < static_cast<int>(most * kWave); ++y) picture.setPixel(x, kSpectrum + y, {90, 200, 120, 255});

    std::vector<std::complex<float>> window(kWindow);
    for (std::size_t i = 0; i < kWindow; ++i) {
      const float shape = 0.5f - 0.5f * std::cos(2 * 3.14159265f * static_cast<float>(i) / kWindow);
      window[i] = shape * sample(from + i - kWindow / 2);
    }
    transform(window);
    for (int y = 0; y < kSpectrum; ++y) {
      const float hertz = 50 * std::pow(2.0f, static_cast<float>(y) / kOctave);
      const float bin = hertz * kWindow / static_cast<float>(wave.rate);
      if (bin > kWindow / 2 - 1) break;
      const auto low = static_cast<std::size_t>(bin);
      const float power = std::abs(window[low]) * (1 - bin + static_cast<float>(low)) +
                          std::abs(window[low + 1]) * (bin - static_cast<float>(low));
      const float decibels = 20 * std::log10(power / (kWindow / 4) + 1e-7f);
      picture.setPixel(x, y, heat((decibels + 90) / 80));
    }
  }
  engine::writePng(file.string(), picture);
}
