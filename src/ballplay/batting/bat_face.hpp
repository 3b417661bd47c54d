#pragma once

#include "engine/component.hpp"

/// The two edges of a bat.
class BatFace : public engine::Component {
 public:
  BatFace() { bf = this; }

  static inline engine::Ref<BatFace> bf;  // the last one made

  engine::Object& topEdge = anchor("topEdge");
  engine::Object& botEdge = anchor("botEdge");
};
