#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/graphics/mesh.hpp"
#include "engine/ref.hpp"
#include "teams/model_look_config.hpp"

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

// What looks choose from, by name; and all of that by the part of `ModelKeyNames` that it is for.
using StringMeshDictionary = ByName<engine::MeshPtr>;
using StringTextureDictionary = ByName<engine::TexturePtr>;
using StringColorDictionary = ByName<engine::Color>;
using MeshDictionary = ByName<StringMeshDictionary>;
using TextureDictionary = ByName<StringTextureDictionary>;
using ColorDictionary = ByName<StringColorDictionary>;
using DropdownDictionary = ByName<engine::Ref<engine::ui::Dropdown>>;

/// A whole look or kit, by part.
using StringModelLookConfigDictionary = std::map<std::string, Kova::Core::Common::ModelLookConfig>;

// By the key of a player, and of a side.
using StringModelConfigDictionary = ByName<Kova::Core::Common::ModelConfig>;
using StringModelDefinitionDictionary = ByName<std::shared_ptr<ModelDefination>>;
using StringJerseyDefinitionDictionary = ByName<std::shared_ptr<JerseyDefinition>>;
