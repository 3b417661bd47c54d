#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths.hpp"

namespace engine {

/// Red, green, blue and opacity as a designer writes them, 0 to 1.
using Color = vec4;

/// One pixel, 0 to 255 each.
struct Pixel {
  std::uint8_t r = 0, g = 0, b = 0, a = 0;
  bool operator==(const Pixel&) const = default;
};

/// The place of a texture or mesh on the graphics card. A copy of its owner gets a place of its own.
class GpuCopy {
 public:
  GpuCopy() = default;
  GpuCopy(const GpuCopy&) {}
  GpuCopy& operator=(const GpuCopy&) { return *this; }
  ~GpuCopy() {
    if (id && window == openWindow) free(id);
  }

  unsigned id = 0;  // 0: none
  unsigned version = 0;
  unsigned window = 0;  // it is gone with its window
  void (*free)(unsigned id) = nullptr;

  static inline unsigned openWindow = 0;  // counts those that were opened; 0 while there is none
};

/// A picture that materials and widgets show. Its pixels stay readable and may change while the game runs; what changed
/// reaches the screen with the next picture. Row 0 is the lowest, as in texture coordinates.
class Texture {
 public:
  Texture(std::string name, int width, int height, Pixel fill = {});
  /// Painted when its pixels are first asked for.
  Texture(std::string name, int width, int height, std::function<void(Texture&)> paint, Pixel fill = {});
  /// Reads `pngFile` when its pixels are first asked for.
  Texture(int width, int height, std::string pngFile);

  std::string name;
  bool repeats = true;  // or clamped at its edges
  bool mipmaps = true;
  bool smooth = true;
  /// False for data such as normals, which are no colours.
  bool isColor = true;

  int width() const { return width_; }
  int height() const { return height_; }
  const std::vector<Pixel>& pixels() const {
    if (pixels_.empty()) bringPixels();
    return pixels_;
  }
  /// To write to; counts as a change.
  std::vector<Pixel>& edit();
  Pixel pixel(int x, int y) const { return pixels()[static_cast<std::size_t>(y * width_ + x)]; }
  void setPixel(int x, int y, Pixel value);
  void fill(Pixel value);
  /// Copies a block from another texture; what would lie outside of either is left out.
  void copyPixels(const Texture& from, int fromX, int fromY, int width, int height, int toX, int toY);

  /// Counts the changes.
  unsigned version() const { return version_; }

 private:
  friend class GraphicsCard;
  void bringPixels() const;

  int width_, height_;
  Pixel fill_;
  std::string pngFile_;
  mutable std::function<void(Texture&)> paint_;
  mutable std::vector<Pixel> pixels_;  // none until they are asked for: without a window, most never are
  unsigned version_ = 1;
  mutable GpuCopy gpu_;
};

using TexturePtr = std::shared_ptr<Texture>;

/// The texture of that name, shared: drawn by a registered painter, or read from `resources/textures/NAME.png`. Null,
/// with a line in the log, where there is neither.
TexturePtr findTexture(std::string_view name);
/// Makes a texture known by name that is drawn by code when it is first asked for.
void registerTexture(std::string_view name, std::function<TexturePtr()> paint);
/// Forgets the textures that nobody else holds.
void dropUnusedTextures();

/// Reads and writes PNG files; the first row of the texture is the lowest of the picture. A file is opened at once,
/// which gives null where it is no picture, and decoded when its pixels are first read.
TexturePtr readPng(const std::string& path);
bool writePng(const std::string& path, const Texture& picture);

}  // namespace engine
