#pragma once

#include <cstdint>
#include <filesystem>
#include <vector>

namespace engine {

/// Recorded sound, 16 bits deep, as .wav files hold it. Of two channels the samples alternate, the left one first.
struct Wave {
  int rate = 44100;  // a second
  int channels = 1;
  std::vector<std::int16_t> samples;

  float seconds() const { return static_cast<float>(samples.size()) / static_cast<float>(rate * channels); }
};

/// Throws, with the file's name, where it is missing or of another kind.
Wave readWave(const std::filesystem::path& file);
/// Looks only at the beginning of the file.
float waveSeconds(const std::filesystem::path& file);
bool writeWave(const std::filesystem::path& file, const Wave& wave);

}  // namespace engine
