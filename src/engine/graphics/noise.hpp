#pragma once

#include "engine/graphics/texture.hpp"

namespace engine {

/// A seamless texture of noise. Red, green and blue are three clouds of soft noise; opacity is noise of single pixels.
Texture softNoise(int size = 256);
/// A seamless texture of mown grass from above. Red is the brightness; green and blue are the way a blade leans, in x
/// and z; opacity is the height.
Texture grassBlades(int size = 512);

}  // namespace engine
