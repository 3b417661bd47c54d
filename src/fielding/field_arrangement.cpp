#include "fielding/field_arrangement.hpp"

#include "engine/random.hpp"

using engine::vec3;

void FieldPosition::wake() { position = object.position(); }

void FieldPosition::SetPosition(vec3 point) {
  position = point;
  object.setPosition(point);
}

void FieldPosition::reEvaluatePositionName(vec3 point) {
  const float fromCenter = glm::length(point);
  if (fromCenter > 50)
    positionName = PositionName::NORMAL;
  else if (fromCenter > 22)
    positionName = PositionName::CUSTOM;
  else
    positionName = engine::looseRandom().range(0, 2) == 0 ? PositionName::SLIP2 : PositionName::SLIP1;
}

void FieldArrangement::wake() {
  for (FieldPosition* place : object.allBelow<FieldPosition>()) fieldPositions.emplace_back(place);
}

void FieldArrangement::copyPlaces(const FieldArrangement& other) {
  for (std::size_t i = 0; i < fieldPositions.size() && i < other.fieldPositions.size(); ++i) {
    fieldPositions[i]->SetPosition(other.fieldPositions[i]->position);
    fieldPositions[i]->positionName = other.fieldPositions[i]->positionName;
  }
}
