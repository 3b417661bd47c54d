#pragma once

#include <string_view>

#include "engine/animation/animator.hpp"
#include "engine/graphics/material.hpp"

namespace VazAuction {

/// A jacket in this colour and a tie that goes with it.
engine::MaterialPtr suitOf(engine::vec3 colour);

/// Puts a man into the room, who moves as that controller says. Neighbours with following numbers look different.
engine::Animator& addMan(engine::Object& place, std::string_view controller, int number,
                         const engine::MaterialPtr& suit);

/// What lies there until a hand takes it.
struct Pickups {
  engine::Object *inHand = nullptr, *atRest = nullptr;

  /// `atRest` gets a copy that the man's right hand holds by its lower end.
  static Pickups of(engine::Animator& man, engine::Object& atRest);
  void PickItUp() const { inHand->show(), atRest->hide(); }
  void PutItDown() const { inHand->hide(), atRest->show(); }
};

}  // namespace VazAuction
