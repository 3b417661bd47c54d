#include "presentation/cutscenes/delivery_line.hpp"

#include "ballplay/bowling/ball_deliverer.hpp"
#include "engine/scene.hpp"
#include "match/in_play.hpp"
#include "match/std_positions.hpp"

ENGINE_COMPONENT(DeliveryLine)

void DeliveryLine::begin(const Ball& ball) {
  BallDeliverer::bd->MakeHawkEyeCalculations(ball);
  line.mesh = std::make_shared<engine::Mesh>("delivery_line");
  frameNumber = 0;
  ballZPosition = {0, 0, -100000};
  object.show();
}

bool DeliveryLine::draw() {
  constexpr int kSamplesPerFrame = 6;
  constexpr float kSampleTime = 0.01f, kRadius = 0.035f;
  if (ballZPosition.z >= places().battingWicket.position().z) return false;
  do {
    const engine::vec3 from = ballZPosition;
    ballZPosition = BallDeliverer::bd->seenAtTime(static_cast<float>(++frameNumber) * kSampleTime);
    if (frameNumber > 1) line.mesh->addTube(from, ballZPosition, kRadius, kRadius, 10, frameNumber == 2);
  } while (frameNumber % kSamplesPerFrame != 0);
  line.mesh->changed();
  lineBall.setPosition(ballZPosition);
  return true;
}

void DeliveryLine::hide() {
  line.mesh = nullptr;
  object.hide();
}

std::vector<DeliveryLine*> DeliveryLine::make(engine::Object& parent, int count) {
  std::vector<DeliveryLine*> lines;
  for (int i = 0; i < count; ++i) {
    engine::Object& made = engine::build("delivery_line", parent);
    made.show();  // what is hidden never wakes
    made.hide();
    lines.push_back(&made.component<DeliveryLine>());
    lines.back()->line.setMaterial(engine::findMaterial("delivery_" + std::to_string(i % 10)));
  }
  return lines;
}
