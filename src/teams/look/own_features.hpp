#pragma once

#include <string_view>

#include "engine/graphics/mesh.hpp"

/// A change to a face: softly moves what lies around `at` by up to `by`, in metres. What does not lie in the middle of
/// the face moves on both sides alike.
struct FacePull {
  engine::vec3 at, size, by;

  engine::vec3 wayOf(engine::vec3 p) const {
    engine::vec3 way{0};
    for (const engine::vec3 side : {engine::vec3(1), engine::vec3(-1, 1, 1)}) {
      const engine::vec3 off = (p * side - at) / size;
      if (const float far = glm::dot(off, off); far < 7) way += by * side * std::exp(-far);
      if (at.x == 0) break;
    }
    return way;
  }
};

/// A copy of a face, or of the hair and beard that belong to it, with the features that this man has by lot: a long or
/// a short face, a broad jaw, a crooked nose. Many players share each of the modelled heads, and would look like twins.
/// The same key gives the same features.
engine::MeshPtr withOwnFeatures(const engine::MeshPtr& head, std::string_view man);
