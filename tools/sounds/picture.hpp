#pragma once

#include <filesystem>

#include "engine/audio/wave.hpp"

/// Draws a picture of a sound. The upper part shows its loudness over time. The lower part shows the spectrum, from 50
/// Hz at the lower edge to 16 kHz, with 48 pixels for each octave.
void drawSound(const engine::Wave& wave, const std::filesystem::path& file);
