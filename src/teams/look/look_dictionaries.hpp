#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/graphics/mesh.hpp"
#include "engine/ref.hpp"
#include "teams/look/model_look_config.hpp"

namespace engine::ui {
class Dropdown;
}
namespace Kova::Core::Common {
struct ModelConfig;
}
struct JerseyDefinition;
struct ModelDefination;

template <class T>
using ByName = std::map<std::string, T, std::less<>>;

// The meshes, textures and colours that looks can choose: first by name, then these lists by the part (see
// `ModelKeyNames`) that they are for.
using StringMeshDictionary = ByName<engine::MeshPtr>;
using StringTextureDictionary = ByName<engine::TexturePtr>;
using StringColorDictionary = ByName<engine::Color>;
using MeshDictionary = ByName<StringMeshDictionary>;
using TextureDictionary = ByName<StringTextureDictionary>;
using ColorDictionary = ByName<StringColorDictionary>;
using DropdownDictionary = ByName<engine::Ref<engine::ui::Dropdown>>;

/// A whole look or kit: one entry for each part.
using StringModelLookConfigDictionary = std::map<std::string, Kova::Core::Common::ModelLookConfig>;

// Looks by the key of a player, and kits by the key of a side.
using StringModelConfigDictionary = ByName<Kova::Core::Common::ModelConfig>;
using StringModelDefinitionDictionary = ByName<std::shared_ptr<ModelDefination>>;
using StringJerseyDefinitionDictionary = ByName<std::shared_ptr<JerseyDefinition>>;
