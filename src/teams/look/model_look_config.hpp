#pragma once

#include <string>

#include "engine/json.hpp"

namespace Kova::Core::Common {

/// How one part of a cricketer or of a kit looks. "XX" names nothing; colours are hexadecimal text until they are used.
struct ModelLookConfig {
  std::string meshName;
  std::string mainTexName;
  std::string secondTexName;
  std::string mainTexColor;
  std::string secondTexColor;
  bool enableSecondTexture = false;
  bool enableMesh = false;
  /// Not stored. Set when this look is applied to skin.
  bool isNormalEnabled = false;

  ModelLookConfig getCopy() const { return *this; }
  bool operator==(const ModelLookConfig&) const = default;

  FIELDS(meshName, mainTexName, secondTexName, mainTexColor, secondTexColor, enableSecondTexture, enableMesh)
};

}  // namespace Kova::Core::Common
