#pragma once

#include <memory>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/scene_view.hpp"

namespace Kova::Core::Common {
struct PlayerInfo;
}

/// The man on a card, in the kit of his country. He turns under the finger.
class CardFigure : public engine::Component {
 public:
  void show(std::shared_ptr<Kova::Core::Common::PlayerInfo> shown);

 private:
  void start() override;
  void enable() override { stage.show(); }
  void disable() override { stage.hide(); }

  engine::Object& stage = anchor("stage");
  engine::Object& playerModel = anchor("playerModel");
  std::shared_ptr<Kova::Core::Common::PlayerInfo> man;
};
