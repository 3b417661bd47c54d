#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "engine/maths.hpp"

/// Where the stands of the grounds lie. The same tables make their meshes, when the game is built, and seat the crowd.
///
/// A ground is a ring of equal sectors; sector 0 is straight behind the striker, and they go round by his left hand.
namespace stadium_plan {

inline constexpr int kSectors = 48;
/// The meshes of the stands are cut like a cake, so that only those in the picture are drawn.
inline constexpr int kWedges = 8;
inline constexpr float kBoards = 79;  // radius of the advertising boards

/// The way outwards at an edge between sectors: edge i lies before sector i.
engine::vec3 edge(int sector);

/// Rows of seats, by radius and height of the first and the last.
struct Tier {
  float inner = 0, low = 0;
  float outer = 0, high = 0;
  float rowDepth = 1;

  int rows() const { return outer > inner ? static_cast<int>((outer - inner) / rowDepth) + 1 : 0; }
  /// Radius and height of the floor of a row.
  engine::vec2 row(int index) const;
};

enum class Roof { none, slab, sails, gable };

/// What stands in a sector, from the boards outwards.
struct Stand {
  char mark;
  Tier lower;
  bool hasBoxes;
  Tier upper;
  Roof roof;
  float taken;  // share of the seats
};

/// Concrete, seats and glass; see-through railings and trusses; the houses around, unless they are made of the first.
enum class Use { walls, grill, town };

/// One of a ground's materials, by day and under lights.
struct Look {
  Use use;
  std::string_view day, night;
};

struct Ground {
  std::string_view id;
  std::string_view sectors;  // marks of stands
  std::vector<Look> looks;
  std::string_view lights;           // template of the floodlights
  std::vector<engine::vec3> shirts;  // what its own members wear
  engine::vec3 seats;
  engine::vec3 otherSeats;
  /// How the grass is mown: width of a lane, then 0 for stripes, 1 for squares or 2 for rings.
  engine::vec2 lanes;
};

const Stand& stand(char mark);
const std::vector<Ground>& grounds();
/// The first where there is none of that id.
const Ground& ground(std::string_view id);

/// The seats of a tier between two aisles, by their corners.
struct Block {
  engine::vec3 bottomLeft, bottomRight, topRight, topLeft;  // as seen from the pitch
  int rows;
  float taken;
};
std::vector<Block> blocks(const Ground& ground);

}  // namespace stadium_plan
