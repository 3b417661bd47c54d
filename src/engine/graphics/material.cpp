#include "engine/graphics/material.hpp"

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "engine/files.hpp"
#include "engine/log.hpp"
#include "engine/per_game.hpp"

namespace engine {

/// Reads `resources/materials/*.xml`:
///
///     <material name="Pitch" shader="ground" order="100">
///       <texture name="_BaseMap" value="Pitch/dry-pitch"/> <value name="_BaseColor" value="1 0.9 0.8 1"/>
///       <switch name="_EMISSION"/>
///     </material>
struct MaterialReader {
  static MaterialPtr read(const pugi::xml_node& node) {
    auto material =
        std::make_shared<Material>(node.attribute("name").value(), node.attribute("shader").as_string("surface"));
    material->order = node.attribute("order").as_int();
    for (const auto& entry : node.children()) {
      const std::string_view kind = entry.name(), name = entry.attribute("name").value();
      std::istringstream numbers(entry.attribute("value").value());
      if (kind == "texture") {
        material->set(name, findTexture(entry.attribute("value").value()));
      } else if (kind == "value") {
        vec4 value{0};
        for (int i = 0; i < 4 && numbers >> value[i];) ++i;
        material->set(name, value);
      } else if (kind == "scale") {
        numbers >> material->textureScale.x >> material->textureScale.y;
      } else if (kind == "switch") {
        material->setSwitch(name, true);
      } else {
        logWarning("Material '" + material->name + "' has an unknown entry '" + std::string(kind) + "'");
      }
    }
    return material;
  }
};

namespace {

std::map<std::string, MaterialPtr, std::less<>>& loadedMaterials() {
  static std::map<std::string, MaterialPtr, std::less<>> loaded;
  return loaded;
}

/// All described materials by name. They are only read in full when asked for, since most never are and their textures
/// take time.
const std::map<std::string, pugi::xml_node, std::less<>>& describedMaterials() {
  static std::vector<pugi::xml_document> documents;
  static const auto described = [] {
    std::map<std::string, pugi::xml_node, std::less<>> nodes;
    const auto paths = files::resources("materials", ".xml");
    documents.resize(paths.size());
    for (std::size_t i = 0; i < paths.size(); ++i) {
      const auto text = files::resource(paths[i]);
      if (!text || !documents[i].load_string(text->c_str())) {
        logError("Cannot read the materials of '" + paths[i] + "'");
        continue;
      }
      for (const auto& node : documents[i].first_child().children("material"))
        nodes.emplace(node.attribute("name").value(), node);
    }
    return nodes;
  }();
  return described;
}

std::set<std::string, std::less<>>& globalSwitches() {
  static PerGame<std::set<std::string, std::less<>>> switches;
  return switches;
}

}  // namespace

Material::Material(std::string materialName, std::string shaderName)
    : name(std::move(materialName)), shader(std::move(shaderName)) {}

void Material::set(std::string_view property, vec4 value) {
  ++version_;
  for (auto& entry : values_)
    if (entry.name == property) return void(entry.value = value);
  values_.push_back({std::string(property), value});
}

void Material::set(std::string_view property, TexturePtr value) {
  ++version_;
  for (auto& slot : textures_)
    if (slot.name == property) return void(slot.texture = std::move(value));
  textures_.push_back({std::string(property), std::move(value)});
}

void Material::setSwitch(std::string_view switchName, bool on) {
  if (isOn(switchName) == on) return;
  ++version_;
  if (on)
    switches_.insert(std::ranges::lower_bound(switches_, switchName), std::string(switchName));
  else
    std::erase(switches_, switchName);
}

vec4 Material::value(std::string_view property) const {
  const vec4* found = findValue(property);
  return found ? *found : vec4(0);
}

const vec4* Material::findValue(std::string_view property) const {
  for (auto& entry : values_)
    if (entry.name == property) return &entry.value;
  return nullptr;
}

TexturePtr Material::texture(std::string_view property) const {
  for (auto& slot : textures_)
    if (slot.name == property) return slot.texture;
  return nullptr;
}

bool Material::isOn(std::string_view switchName) const { return std::ranges::binary_search(switches_, switchName); }

MaterialPtr findMaterial(std::string_view name) {
  auto& loaded = loadedMaterials();
  if (const auto known = loaded.find(name); known != loaded.end()) return known->second;
  MaterialPtr made;
  if (const auto node = describedMaterials().find(name); node != describedMaterials().end()) {
    made = MaterialReader::read(node->second);
  } else {
    logWarning("No material '" + std::string(name) + "'");
    made = std::make_shared<Material>(std::string(name));
    made->set("_BaseColor", vec4(0.5f, 0.5f, 0.5f, 1));
  }
  return loaded.emplace(name, made).first->second;
}

MaterialPtr ownCopy(const Material& of) { return std::make_shared<Material>(of); }

void setGlobalSwitch(std::string_view name, bool on) {
  if (on)
    globalSwitches().emplace(name);
  else if (const auto found = globalSwitches().find(name); found != globalSwitches().end())
    globalSwitches().erase(found);
}

bool isGlobalSwitchOn(std::string_view name) { return globalSwitches().contains(name); }

}  // namespace engine
