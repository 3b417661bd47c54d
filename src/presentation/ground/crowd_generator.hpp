#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/graphics/crowd.hpp"

/// Seats the people of one stand, in rows between its four corners, the first on the upper edge. Each row is a painted
/// strip, and for machines that can draw them also a line of figures.
class CrowdGenerator : public engine::Component {
 public:
  engine::CrowdRenderer& meshFilter = object.add<engine::CrowdRenderer>();

  engine::vec3 bottomLeft{0}, bottomRight{10, 0, 0}, topRight{10, 5, 15}, topLeft{0, 5, 15};
  float height = 1;  // of a strip, in metres
  float rowsPerMeter = 1, seatsPerMeter = 1;
  /// How many rows and seats `generate` has made. `seats` is that of the last row.
  int rows = 10, seats = 20;
  /// How many seats the strip's picture shows before it repeats, and how far it is moved for each of the four kinds of
  /// row.
  int seatsInUV = 8;
  engine::vec2 perRowUVOffset{1.0f / 24};
  /// The share of the seats that are taken.
  float taken = 1;

  /// True if the stand's layout is final. The component then switches itself off after the start.
  bool isFinished = false;
  // For people who design a stand: switches that act in the next frame, and handles whose places become the corners.
  bool GenerateAgain = false, GeneratePositioningGizmosAgain = false, RemovePositioningGizmos = false;
  bool generatedGizmos = false;
  std::string gizmoPrefab = "corner_handle";
  engine::Ref<engine::Object> bl, br, tl, tr;

  static float distanceBetweenPointAndLine(engine::vec3 A, engine::vec3 B, engine::vec3 Pt);

 private:
  void start() override;
  void update() override;

  void generate();
  void addStrip(engine::Mesh& mesh, engine::vec3 left, engine::vec3 along) const;
  void addPeople(std::vector<engine::CrowdRenderer::Person>& people, engine::vec3 left, engine::vec3 along) const;
  void makeHandles();
  void removeHandles();
};

/// Makes the stands of the match's ground below its object.
class StadiumSeats : public engine::Component {
 private:
  void wake() override;
};
