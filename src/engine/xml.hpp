#pragma once

#include <optional>
#include <pugixml.hpp>
#include <string_view>

#include "engine/json.hpp"

/// XML resources, and property lists as the values that records are read from.
namespace engine::xml {

/// A resource such as "screens/game_hud.xml". Throws, with the place of the mistake, where it cannot be read.
pugi::xml_document open(std::string_view resource);
pugi::xml_document parse(std::string_view text, std::string_view name = "text");

/// Dictionaries become objects, arrays lists, dates texts; read a record with `json::readValue`.
std::optional<json::Value> propertyList(std::string_view text);

}  // namespace engine::xml
