#pragma once

/// The names of the parts of a look or kit. They are the keys of every map of looks.
struct ModelKeyNames {
  static constexpr const char* Hair = "hair";
  static constexpr const char* Face = "face";
  static constexpr const char* Body = "body";
  static constexpr const char* Tshirt = "tshirt";
  static constexpr const char* TshirtFS = "tshirtFS";
  static constexpr const char* TshirtHS = "tshirtHS";
  static constexpr const char* Lower = "lower";
  static constexpr const char* Cap = "cap";
  static constexpr const char* Hat = "hat";
  static constexpr const char* Sunglasses = "sunglasses";
  static constexpr const char* Helmet = "helmet";
  static constexpr const char* Legpads = "legpads";
  static constexpr const char* arms = "arms";
  static constexpr const char* hands = "hands";
  static constexpr const char* gloves = "gloves";
  static constexpr const char* shoes = "shoes";
  static constexpr const char* Jersey = "jersey";
  static constexpr const char* Props = "props";
};

/// The level of detail of a model: `_L0` near, `_L1` far away.
enum class ModelLOD : int { _L0, _L1 };
