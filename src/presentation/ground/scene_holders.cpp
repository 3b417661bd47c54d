#include "presentation/ground/scene_holders.hpp"

#include <sstream>

ENGINE_COMPONENT(LightDirectionForShadow)
ENGINE_COMPONENT(PreLoadMethodsAndTextures)

engine::Ref<engine::Object> LightDirectionForShadow::myTransform;
engine::vec3 LightDirectionForShadow::forward{0};

void LightDirectionForShadow::wake() {
  if (instance != this) return object.destroy();
  object.keepAcrossScenes();
  myTransform = object;
  forward = object.forward();
}

void PreLoadMethodsAndTextures::configure(const engine::Attributes& attributes) {
  std::istringstream names{std::string(attributes("materials"))};
  for (std::string name; names >> name;) materials.push_back(engine::findMaterial(name));
}

void PreLoadMethodsAndTextures::start() { isFirstTimeLoading = false; }
