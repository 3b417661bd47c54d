#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/grid_font.hpp"
#include "engine/graphics/renderer.hpp"

/// For whoever tries out lettering on a model in a scene of his own: writes into the model's materials when a key is
/// pressed, once, and takes it away again when it ends. The shader "figure" shows it, in the "_TextColor".
class TextTool : public engine::Component {
 public:
  /// A text with its lower left corner on the decal, in pixels.
  struct Inscription {
    std::string text;
    engine::vec2 placement{0};
    float characterSize = 1;
  };

  /// Without one, the theme's letters are taken.
  engine::TexturePtr customFont;
  int fontCountX = 10, fontCountY = 10;
  std::vector<engine::Kerning> perCharacterKerning;
  int decalTextureSize = 1024;
  float lineSpacing = 1;
  /// Or the renderer's own copies, which change nobody else.
  bool useSharedMaterial = true;
  /// Without one, the first below its object.
  engine::Ref<engine::MeshRenderer> playerbody;

 protected:
  TextTool(const char* key, const char* property) : key_(key), property_(property) {}

  virtual void write() = 0;
  /// Null, with a line in the log, where the body has no such material.
  engine::Material* bind(int materialIndex, const Inscription& inscription);

 private:
  void update() override;
  void destroyed() override;

  const char* key_;
  const char* property_;
  bool hasWritten_ = false;
  std::vector<engine::MaterialPtr> written_;
};

/// Space writes a name and a number, each into the "_MainTex" of a material.
class PlayerNameTextToTextrue : public TextTool {
 public:
  PlayerNameTextToTextrue() : TextTool("space", "_MainTex") {}

  Inscription name{"PLAYER", {320, 800}, 2}, number{"10", {330, 300}, 7};
  int materialNumberInArrayForName = 0, materialNumberInArrayForJerseyNumber = 1;
  engine::vec2 texoffset{0};

 private:
  void write() override;
};

/// J writes a number into the "_CFontTex" of the second material.
class PlayerCountryNameTextToTexture : public TextTool {
 public:
  PlayerCountryNameTextToTexture() : TextTool("j", "_CFontTex") {}

  Inscription number{"10", {330, 300}, 7};
  engine::vec2 texFlip{1};

 private:
  void write() override;
};
