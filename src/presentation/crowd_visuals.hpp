#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/crowd.hpp"

/// Seats the people of one stand: rows between its four corners, the first on the upper edge.
struct CrowdGenerator {
  using Person = engine::CrowdRenderer::Person;

  engine::vec3 bottomLeft{0}, bottomRight{10, 0, 0}, topRight{10, 5, 15}, topLeft{0, 5, 15};
  float rowsPerMeter = 1;
  float seatsPerMeter = 1;
  float height = 1.25f;  // of a strip
  float taken = 1;       // share of the seats
  std::vector<engine::Pixel> clothes;

  int rows() const;
  int seats(int row) const;
  /// Adds them to a crowd.
  void seatTo(std::vector<Person>& crowd) const;
  /// Adds an upright strip for each row, with a seat in each unit of u.
  void addRows(engine::Mesh& mesh) const;
  static float distanceBetweenPointAndLine(engine::vec3 A, engine::vec3 B, engine::vec3 Pt);
};

/// The people in the stands of a match: they fill it, and their mood is that of the noise that they make.
class CrowdAnimationManager : public engine::Component {
 public:
  static engine::Ref<CrowdAnimationManager> instance;

  /// 5 is the usual pace; at the anthem they stand still.
  void TurnAnimation(float speed);

 private:
  void wake() override;
  void update() override;

  engine::CrowdRenderer& crowd = object.add<engine::CrowdRenderer>();
};
