#pragma once

#include <vector>

#include "engine/graphics/texture.hpp"

namespace engine {

/// Makes the smaller levels of the texture that is bound to `target` from the largest, `pixels`. A graphics card does it
/// by itself; one that is software is slow at it.
void makeMipmaps(unsigned target, const std::vector<Pixel>& pixels, int width, int height, bool isColor);

/// Half the size, each pixel the average of four; of colours, in light.
std::vector<Pixel> averaged(const std::vector<Pixel>& pixels, int width, int height, bool isColor);

}  // namespace engine
