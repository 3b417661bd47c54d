#pragma once

#include "engine/graphics/texture.hpp"

namespace engine {

/// Red, green, blue: three clouds of soft noise without a seam. Opacity: grains of one pixel.
Texture softNoise(int size = 256);
/// Mown grass from above. Red: brightness; green and blue: where a blade leans, x and z; opacity: its height.
Texture grassBlades(int size = 512);

}  // namespace engine
