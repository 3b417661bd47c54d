#pragma once

#include "engine/component.hpp"
#include "engine/graphics/texture.hpp"

namespace VazAuction {

struct GameModel;

/// The big screen on the stage: the player on sale, and how all ten franchises stand.
class StageScreen : public engine::Component {
 public:
  void ShowDetailsOnTv(const GameModel& model);

 private:
  engine::TexturePtr picture;
};

}  // namespace VazAuction
