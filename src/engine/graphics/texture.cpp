#include "engine/graphics/texture.hpp"

#include <png.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <utility>

#include "engine/files.hpp"
#include "engine/log.hpp"

namespace engine {

namespace {

struct TextureShelf {
  std::map<std::string, std::function<TexturePtr()>, std::less<>> painters;
  std::map<std::string, TexturePtr, std::less<>> loaded;
};
TextureShelf& textures() {
  static TextureShelf shelf;
  return shelf;
}

}  // namespace

Texture::Texture(std::string textureName, int width, int height, Pixel fillWith)
    : name(std::move(textureName)), width_(std::max(1, width)), height_(std::max(1, height)), fill_(fillWith) {}

Texture::Texture(std::string textureName, int width, int height, std::function<void(Texture&)> paint, Pixel fillWith)
    : Texture(std::move(textureName), width, height, fillWith) {
  paint_ = std::move(paint);
}

Texture::Texture(int width, int height, std::string pngFile) : Texture("", width, height) {
  pngFile_ = std::move(pngFile);
}

void Texture::bringPixels() const {
  if (const auto paint = std::exchange(paint_, nullptr)) {
    Texture canvas(name, width_, height_, fill_);
    paint(canvas);
    canvas.pixels();
    pixels_ = std::move(canvas.pixels_);
    return;
  }
  pixels_.assign(static_cast<std::size_t>(width_) * static_cast<std::size_t>(height_), fill_);
  if (pngFile_.empty()) return;
  png_image file{};
  file.version = PNG_IMAGE_VERSION;
  const bool isOpen = png_image_begin_read_from_file(&file, pngFile_.c_str());
  file.format = PNG_FORMAT_RGBA;
  // The negative stride turns the rows round, since a file begins with the highest one.
  if (isOpen && PNG_IMAGE_SIZE(file) == pixels_.size() * sizeof(Pixel) &&
      png_image_finish_read(&file, nullptr, pixels_.data(), -width_ * 4, nullptr))
    return;
  logError("Cannot read the picture '" + pngFile_ + "': " + file.message);
  png_image_free(&file);
}

std::vector<Pixel>& Texture::edit() {
  pixels();
  ++version_;
  return pixels_;
}

void Texture::setPixel(int x, int y, Pixel value) {
  if (x < 0 || y < 0 || x >= width_ || y >= height_) return;
  edit()[static_cast<std::size_t>(y * width_ + x)] = value;
}

void Texture::fill(Pixel value) { std::ranges::fill(edit(), value); }

void Texture::copyPixels(const Texture& from, int fromX, int fromY, int width, int height, int toX, int toY) {
  const int left = std::max({0, -fromX, -toX}), low = std::max({0, -fromY, -toY});
  fromX += left, toX += left, width -= left;
  fromY += low, toY += low, height -= low;
  width = std::min({width, from.width_ - fromX, width_ - toX});
  height = std::min({height, from.height_ - fromY, height_ - toY});
  if (width <= 0 || height <= 0) return;
  const std::vector<Pixel>& source = from.pixels();
  std::vector<Pixel>& target = edit();
  for (int i = 0; i < height; ++i) {
    // starts with the top row if the block may overlap its copy
    const int y = &from == this && toY > fromY ? height - 1 - i : i;
    std::memmove(&target[static_cast<std::size_t>((toY + y) * width_ + toX)],
                 &source[static_cast<std::size_t>((fromY + y) * from.width_ + fromX)],
                 static_cast<std::size_t>(width) * sizeof(Pixel));
  }
}

TexturePtr findTexture(std::string_view name) {
  auto& [painters, loaded] = textures();
  if (const auto known = loaded.find(name); known != loaded.end()) return known->second;
  TexturePtr made;
  if (const auto painter = painters.find(name); painter != painters.end()) {
    made = painter->second();
  } else if (const auto path = files::resourcePath("textures/" + std::string(name) + ".png"); !path.empty()) {
    made = readPng(path.string());
  }
  if (!made) logWarning("No texture '" + std::string(name) + "'");
  if (made && made->name.empty()) made->name = name;
  return loaded.emplace(name, made).first->second;
}

void registerTexture(std::string_view name, std::function<TexturePtr()> paint) {
  textures().painters.insert_or_assign(std::string(name), std::move(paint));
}

void dropUnusedTextures() {
  std::erase_if(textures().loaded, [](const auto& entry) { return entry.second.use_count() <= 1; });
}

TexturePtr readPng(const std::string& path) {
  png_image file{};
  file.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_file(&file, path.c_str())) {
    logError("Cannot read the picture '" + path + "': " + file.message);
    return nullptr;
  }
  const auto texture = std::make_shared<Texture>(static_cast<int>(file.width), static_cast<int>(file.height), path);
  png_image_free(&file);
  return texture;
}

bool writePng(const std::string& path, const Texture& picture) {
  png_image file{};
  file.version = PNG_IMAGE_VERSION;
  file.width = static_cast<png_uint_32>(picture.width());
  file.height = static_cast<png_uint_32>(picture.height());
  file.format = PNG_FORMAT_RGBA;
  file.flags = PNG_IMAGE_FLAG_FAST;
  if (png_image_write_to_file(&file, path.c_str(), 0, picture.pixels().data(), -picture.width() * 4, nullptr))
    return true;
  logError("Cannot write the picture '" + path + "': " + file.message);
  return false;
}

}  // namespace engine
