#pragma once

#include <string_view>

#include "engine/animation/animator.hpp"
#include "engine/graphics/material.hpp"

namespace VazAuction {

/// Puts a man into the room, whom the animation controller moves. Men with consecutive numbers look different.
engine::Animator& addMan(engine::Object& place, std::string_view controller, int number,
                         const engine::MaterialPtr& suit);

/// A thing that a man can pick up: one copy in his hand and one at rest, of which one is shown.
struct Pickups {
  engine::Object *inHand = nullptr, *atRest = nullptr;

  /// Makes the copy of `atRest` for the man's right hand, which holds it by its lower end.
  static Pickups of(engine::Animator& man, engine::Object& atRest);
  void PickItUp() const { inHand->show(), atRest->hide(); }
  void PutItDown() const { inHand->hide(), atRest->show(); }
};

}  // namespace VazAuction
