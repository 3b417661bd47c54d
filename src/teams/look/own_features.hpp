#pragma once

#include <string_view>

#include "engine/graphics/mesh.hpp"

/// A copy of a face, or of the hair and beard that belong to it, with the features that this man has by lot: a long or
/// a short face, a broad jaw, a crooked nose. Many players share each of the modelled heads, and would look like twins.
/// The same key gives the same features.
engine::MeshPtr withOwnFeatures(const engine::MeshPtr& head, std::string_view man);
