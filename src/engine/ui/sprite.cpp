#include "engine/ui/sprite.hpp"

#include <png.h>

namespace engine::ui {

Sprite::Sprite(Pixels pixels) : pixels_(std::make_shared<const Pixels>(std::move(pixels))) {}

Sprite Sprite::fromPng(std::string_view bytes) {
  constexpr png_uint_32 kMostSide = 4096;
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return {};
  image.format = PNG_FORMAT_RGBA;
  if (image.width > kMostSide || image.height > kMostSide) {
    png_image_free(&image);
    return {};
  }
  Pixels pixels{static_cast<int>(image.width), static_cast<int>(image.height), {}};
  pixels.rgba.resize(static_cast<std::size_t>(image.width) * image.height);
  if (!png_image_finish_read(&image, nullptr, pixels.rgba.data(), 0, nullptr)) return {};
  return Sprite(std::move(pixels));
}

}  // namespace engine::ui
