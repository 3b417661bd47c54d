#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/renderer.hpp"

namespace Kova::Core::Common {
struct BallChar;
}

/// Draws the way of a delivery from the hand to the stumps, while a ball runs along it.
class DeliveryLine : public engine::Component {
 public:
  using Ball = std::shared_ptr<Kova::Core::Common::BallChar>;

  /// Begins to draw a delivery. Works its way out again from the record.
  void begin(const Ball& ball);
  /// Draws one frame. Returns false once the ball has come to the stumps.
  bool draw();
  engine::vec3 tip() const { return ballZPosition; }
  void hide();

  engine::MeshRenderer& line = object.component<engine::MeshRenderer>();

  /// Makes a line for each ball that an over can have, each in its own colour.
  static std::vector<DeliveryLine*> make(engine::Object& parent, int count);

 private:
  engine::Object& lineBall = anchor("lineBall");
  int frameNumber = 0;  // samples drawn so far
  engine::vec3 ballZPosition{0, 0, -100000};
};
