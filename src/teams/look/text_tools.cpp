#include "teams/look/text_tools.hpp"

#include "engine/input.hpp"
#include "engine/log.hpp"

ENGINE_COMPONENT(PlayerNameTextToTextrue)
ENGINE_COMPONENT(PlayerCountryNameTextToTexture)

void PlayerNameTextToTextrue::write() {
  for (engine::Material* material :
       {bind(materialNumberInArrayForName, name), bind(materialNumberInArrayForJerseyNumber, number)})
    if (material) material->textureOffset = texoffset;
}

void PlayerCountryNameTextToTexture::write() {
  if (engine::Material* material = bind(1, number)) material->textureScale = texFlip;
}

void TextTool::update() {
  if (hasWritten_ || !engine::input::keyPressed(key_)) return;
  hasWritten_ = true;
  if (!playerbody) playerbody = object.getBelow<engine::MeshRenderer>();
  write();
}

engine::Material* TextTool::bind(int materialIndex, const Inscription& inscription) {
  const auto index = static_cast<std::size_t>(materialIndex);
  if (!playerbody || index >= playerbody->materials.size() || !playerbody->materials[index]) {
    engine::logError("'" + object.name + "' has no material " + std::to_string(materialIndex) + " to write on");
    return nullptr;
  }
  if (!useSharedMaterial) playerbody->ownMaterial(materialIndex);
  const engine::MaterialPtr& material = written_.emplace_back(playerbody->materials[index]);
  const auto font = customFont ? engine::GridFont{customFont, fontCountX, fontCountY, perCharacterKerning}
                               : engine::GridFont::ofTheme();
  material->set(property_, font.draw(inscription.text, decalTextureSize, inscription.placement,
                                     inscription.characterSize, lineSpacing));
  return material.get();
}

void TextTool::destroyed() {
  for (const auto& material : written_) material->set(property_, engine::TexturePtr());
}
