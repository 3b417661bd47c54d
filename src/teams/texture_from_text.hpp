#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/graphics/texture.hpp"

/// Draws names and numbers into small textures for the backs of shirts. The font is loaded only while players are being
/// dressed; the textures live until a scene is unloaded.
class TextureFromText : public engine::Component {
 public:
  static engine::Ref<TextureFromText> instance;

  static constexpr int MaxSizeName = 400;
  static constexpr int MaxSizeNumber = 50;

  /// By the text exactly as given.
  std::map<std::string, engine::TexturePtr, std::less<>> dictionary;

  void StartWriting();
  void StopWriting();
  bool isWriting() const { return font_ != nullptr; }
  void AddTodictionary(const std::string& text, bool isName);
  engine::TexturePtr TextToTexture(std::string_view text, bool isName) const;
  void ClearDictionary();

 private:
  void wake() override;
  void sceneUnloaded(std::string_view scene) override;

  std::shared_ptr<const struct BitMapFont> font_;
};
