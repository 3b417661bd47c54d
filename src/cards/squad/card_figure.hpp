#pragma once

#include <memory>

#include "core/forward.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/scene_view.hpp"

/// The cricketer of a card as a 3D model, in his country's kit. The player can turn him by dragging.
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
