#pragma once

#include <algorithm>
#include <array>
#include <string_view>
#include <vector>

#include "engine/maths.hpp"

/// Where the stands of the stadiums are. The same tables make their meshes, when the game is built, and seat the crowd.
///
/// A ground is a ring of equal sectors. Sector 0 is straight behind the striker, and the others follow round by his
/// left hand.
namespace stadium_plan {

inline constexpr int kSectors = 48;
/// How many pieces the stands' meshes are cut into, like a cake, so that only those in the picture are drawn.
inline constexpr int kWedges = 8;
inline constexpr float kBoards = 79;  // radius of the advertising boards

/// Returns the direction outwards at an edge between sectors. Edge i lies before sector i.
engine::vec3 edge(int sector);

/// Rows of seats: radius and height of the first and of the last row, in metres.
struct Tier {
  float inner = 0, low = 0;
  float outer = 0, high = 0;
  float rowDepth = 1;

  int rows() const { return outer > inner ? static_cast<int>((outer - inner) / rowDepth) + 1 : 0; }
  /// Returns the radius and height of a row's floor.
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

/// What a material is for. `walls`: concrete, seats and glass. `grill`: see-through railings and trusses. `town`: the
/// houses around, unless they use the material of `walls`.
enum class Use { walls, grill, town };

/// One of a ground's materials, by day and under lights.
struct Look {
  Use use;
  std::string_view day, night;
};

struct Ground {
  std::string_view id;
  std::string_view sectors;  // the mark of each sector's stand
  std::vector<Look> looks;
  std::string_view lights;             // template of the floodlights
  std::vector<std::string_view> home;  // the sides to which it belongs, as "IND"
  std::vector<engine::vec3> shirts;    // the colours that the ground's own members wear
  engine::vec3 seats;
  engine::vec3 otherSeats;
  /// How the grass is mown: width of a lane, then 0 for stripes, 1 for squares or 2 for rings.
  engine::vec2 lanes;

  bool belongsTo(std::string_view side) const { return std::ranges::count(home, side) > 0; }
};

const Stand& stand(char mark);
const std::vector<Ground>& grounds();
/// Returns the ground of an id, or the first one if there is none.
const Ground& ground(std::string_view id);

/// The seats of a tier between two aisles, by their corners and rows.
struct Block {
  engine::vec3 bottomLeft, bottomRight, topRight, topLeft;  // as seen from the pitch
  int rows;
  float taken;
};
std::vector<Block> blocks(const Ground& ground);

}  // namespace stadium_plan
