#include "engine/audio/wave.hpp"

#include <cstring>
#include <fstream>
#include <stdexcept>

namespace engine {

namespace {

// The parts of a .wav file. Numbers in it are little-endian, as on every machine that the game runs on.
struct Chunk {
  char name[4];
  std::uint32_t size;
};
struct Format {
  std::uint16_t kind, channels;
  std::uint32_t rate, bytesPerSecond;
  std::uint16_t bytesPerMoment, bits;
};
constexpr std::uint16_t kPlainSamples = 1;

template <class T>
bool take(std::istream& file, T& into) {
  return static_cast<bool>(file.read(reinterpret_cast<char*>(&into), sizeof into));
}
bool isNamed(const Chunk& chunk, const char* name) { return std::memcmp(chunk.name, name, 4) == 0; }

/// Reads up to the samples and returns their size in bytes.
std::uint32_t readHead(std::istream& file, Format& format) {
  Chunk chunk{};
  char kind[4];
  if (!take(file, chunk) || !isNamed(chunk, "RIFF") || !take(file, kind) || std::memcmp(kind, "WAVE", 4) != 0) return 0;
  while (take(file, chunk)) {
    if (isNamed(chunk, "data")) return chunk.size;
    const bool tells = isNamed(chunk, "fmt ") && chunk.size >= sizeof format;
    if (tells && !take(file, format)) return 0;
    // Every part begins at an even place.
    file.seekg(chunk.size + chunk.size % 2 - (tells ? sizeof format : 0), std::ios::cur);
  }
  return 0;
}

std::ifstream open(const std::filesystem::path& path, Format& format, std::uint32_t& bytes) {
  std::ifstream file(path, std::ios::binary);
  bytes = readHead(file, format);
  const bool good = format.kind == kPlainSamples && format.bits == 16 && format.rate > 0 &&
                    (format.channels == 1 || format.channels == 2);
  if (!good) throw std::runtime_error("'" + path.string() + "' is no sound of 16 bits");
  // The head may promise more than there is.
  std::error_code error;
  const auto length = std::filesystem::file_size(path, error);
  if (!error) bytes = static_cast<std::uint32_t>(std::min<std::uintmax_t>(bytes, length));
  return file;
}

}  // namespace

Wave readWave(const std::filesystem::path& path) {
  Format format{};
  std::uint32_t bytes = 0;
  std::ifstream file = open(path, format, bytes);
  Wave wave{static_cast<int>(format.rate), format.channels, {}};
  wave.samples.resize(bytes / 2);
  file.read(reinterpret_cast<char*>(wave.samples.data()), static_cast<std::streamsize>(wave.samples.size() * 2));
  wave.samples.resize(static_cast<std::size_t>(file.gcount()) / 2);
  return wave;
}

float waveSeconds(const std::filesystem::path& path) {
  Format format{};
  std::uint32_t bytes = 0;
  open(path, format, bytes);
  return static_cast<float>(bytes) / static_cast<float>(format.rate * format.channels * 2);
}

bool writeWave(const std::filesystem::path& path, const Wave& wave) {
  const auto bytes = static_cast<std::uint32_t>(wave.samples.size() * 2);
  const auto rate = static_cast<std::uint32_t>(wave.rate);
  const auto moment = static_cast<std::uint16_t>(wave.channels * 2);
  const Format format{kPlainSamples, static_cast<std::uint16_t>(wave.channels), rate, rate * moment, moment, 16};
  std::ofstream file(path, std::ios::binary);
  const auto put = [&](const auto& value) { file.write(reinterpret_cast<const char*>(&value), sizeof value); };
  put(Chunk{{'R', 'I', 'F', 'F'}, static_cast<std::uint32_t>(4 + 2 * sizeof(Chunk) + sizeof format) + bytes});
  file.write("WAVE", 4);
  put(Chunk{{'f', 'm', 't', ' '}, sizeof format});
  put(format);
  put(Chunk{{'d', 'a', 't', 'a'}, bytes});
  file.write(reinterpret_cast<const char*>(wave.samples.data()), bytes);
  return static_cast<bool>(file.flush());
}

}  // namespace engine
