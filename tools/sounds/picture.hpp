#pragma once

#include <filesystem>

#include "engine/audio/wave.hpp"

/// Above the loudness over time; below the spectrum, from 50 Hz at the lower edge to 16 kHz, an octave every 48 pixels.
void drawSound(const engine::Wave& wave, const std::filesystem::path& file);
