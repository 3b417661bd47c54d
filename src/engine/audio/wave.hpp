#pragma once

#include <cstdint>
#include <filesystem>
#include <vector>

namespace engine {

/// Recorded sound, 16 bits deep, as .wav files hold it. Of two channels the samples alternate, the left one first.
struct Wave {
  int rate = 44100;  // samples per second
  int channels = 1;
  std::vector<std::int16_t> samples;

  float seconds() const { return static_cast<float>(samples.size()) / static_cast<float>(rate * channels); }
};

/// Reads a .wav file. Throws an exception with the file's name if it is missing or of another kind.
Wave readWave(const std::filesystem::path& file);
/// The length of a .wav file, by its first bytes only.
float waveSeconds(const std::filesystem::path& file);
bool writeWave(const std::filesystem::path& file, const Wave& wave);

}  // namespace engine
