#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/grid_font.hpp"
#include "engine/graphics/renderer.hpp"

/// A developer's tool for trying out lettering on a model. When a key is pressed, it writes a text into the model's
/// materials, once. The text goes away when the tool ends. The shader "figure" shows it, in the colour "_TextColor".
class TextTool : public engine::Component {
 public:
  /// A text. `placement` is its lower left corner on the texture, in pixels.
  struct Inscription {
    std::string text;
    engine::vec2 placement{0};
    float characterSize = 1;
  };

  /// The font; null for the letters of the theme.
  engine::TexturePtr customFont;
  int fontCountX = 10, fontCountY = 10;
  std::vector<engine::Kerning> perCharacterKerning;
  int decalTextureSize = 1024;
  float lineSpacing = 1;
  /// True to write into the shared materials. False to write into copies of this renderer, which changes no other
  /// model.
  bool useSharedMaterial = true;
  /// The model to write on; null for the first one below this object.
  engine::Ref<engine::MeshRenderer> playerbody;

 protected:
  TextTool(const char* key, const char* property) : key_(key), property_(property) {}

  virtual void write() = 0;
  /// Finds the material to write on. Null, with a line in the log, where the body has none with this index.
  engine::Material* bind(int materialIndex, const Inscription& inscription);

 private:
  void update() override;
  void destroyed() override;

  const char* key_;
  const char* property_;
  bool hasWritten_ = false;
  std::vector<engine::MaterialPtr> written_;
};

/// The space key writes a name and a number, each into the "_MainTex" of a material.
class PlayerNameTextToTextrue : public TextTool {
 public:
  PlayerNameTextToTextrue() : TextTool("space", "_MainTex") {}

  Inscription name{"PLAYER", {320, 800}, 2}, number{"10", {330, 300}, 7};
  int materialNumberInArrayForName = 0, materialNumberInArrayForJerseyNumber = 1;
  engine::vec2 texoffset{0};

 private:
  void write() override;
};

/// The J key writes a number into the "_CFontTex" of the second material.
class PlayerCountryNameTextToTexture : public TextTool {
 public:
  PlayerCountryNameTextToTexture() : TextTool("j", "_CFontTex") {}

  Inscription number{"10", {330, 300}, 7};
  engine::vec2 texFlip{1};

 private:
  void write() override;
};
