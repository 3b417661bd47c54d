#pragma once

#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "teams/look_dictionaries.hpp"

/// Draws names and numbers into small textures for the backs of shirts. The font is loaded only while players are being
/// dressed; the textures live until a scene is unloaded.
class TextureFromText : public engine::Single<TextureFromText> {
 public:
  static constexpr std::string_view FontAddress = "BitMapFont";
  /// The room for a text, in pixels.
  static constexpr int MaxSizeName = 400;
  static constexpr int MaxSizeNumber = 50;

  /// By the text exactly as given. A name may be a number, too.
  StringTextureDictionary dictionary, numbers;

  void StartWriting();
  void StopWriting();
  bool isWriting() const { return CharacterSprites != nullptr; }
  void AddTodictionary(const std::string& text, bool isName);
  /// Throws unless writing has been started.
  engine::TexturePtr TextToTexture(std::string_view text, bool isName) const;
  /// What would lie outside of either texture is left out.
  static void CopyTextureNoGC(const engine::Texture& src, int srcX, int srcY, int srcWidth, int srcHeight,
                              engine::Texture& dst, int dstX, int dstY) {
    dst.copyPixels(src, srcX, srcY, srcWidth, srcHeight, dstX, dstY);
  }
  void ClearDictionary();

 private:
  void wake() override;
  void sceneUnloaded(std::string_view scene) override;

  std::shared_ptr<const struct BitMapFont> CharacterSprites;
};
