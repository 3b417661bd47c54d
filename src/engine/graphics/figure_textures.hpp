#pragma once

#include <array>
#include <map>
#include <memory>
#include <vector>

#include "engine/graphics/graphics_card.hpp"

namespace engine {

/// The textures and properties of all figures' materials side by side, so that figures with different kits, faces and
/// names are drawn in one go.
class FigureTextures {
 public:
  ~FigureTextures();
  /// Fills the rows that the shader "figure" reads, one for each material. Those that nobody sees yet take only the
  /// room that is left.
  void write(const std::vector<const Material*>& materials, bool areSeen);
  /// The properties of a material that are letters on it.
  static constexpr std::array kTexts{"_PlayerNameTex", "_PlayerNumberTex", "_MainTex", "_CFontTex"};

 private:
  struct Place {
    unsigned version = 0;
    int width = 0, height = 0;
    vec4 area{0};  // left (and the page as a whole number), bottom, width, height as shares of a page
  };
  vec4 areaOf(const TexturePtr& texture);
  bool findRoom(int width, int height, Place& place);
  void fillRow(const Material& material);
  void makePages(int size, int count);
  void clear();

  // A texture of the next match may lie where one of the last match has lain: only its owners tell them apart.
  std::map<std::weak_ptr<const Texture>, Place, std::owner_less<>> places_;
  struct Shelf {
    int page, y, height, x;
  };
  std::vector<Shelf> shelves_;
  std::vector<vec4> rows_;
  static constexpr int kFullPage = 2048;
  int pageSize_ = 0, pageCount_ = 0;
  unsigned pages_ = 0, properties_ = 0;
  int room_ = 0;
  bool changed_ = false, full_ = false;
};

}  // namespace engine
