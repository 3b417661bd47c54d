// All strokes, one row each, for a right-hander.

#include <array>
#include <glm/trigonometric.hpp>

#include "ballplay/shot_system_lib.hpp"

namespace Kova::Core::BattingSystem {

using engine::vec3;

namespace {

using At = BallRule::At;
using FullBall = BallRule::FullBall;

// Where the bat is when it meets the ball, from the striker's mark along the pitch.
constexpr float kSwept = -1.2f, kPulled = -0.8f, kFront = -0.4f, kBack = 0.3f;
/// The mark of a right-hander, beside middle stump.
constexpr float kMark = 0.35f;

struct Range {
  float from, to;
  constexpr float middle() const { return (from + to) / 2; }
  constexpr float size() const { return to - from; }
};

struct Row {
  std::string_view movement;  // the animator's state
  std::string_view name;      // "" as the movement
  std::string_view object;    // "" likewise
  // Called for by a hit in this direction: 0 goes back past the bowler, 90 to point, -90 to square leg.
  float direction, likeness;
  // The balls that it reaches: across the pitch from middle stump, height, and where.
  Range across, height;
  float along;
  // Degrees off the ground, under swipe and under joystick.
  Range launch, joystickLaunch;
  float force;
  std::string_view kinds;  // blocked, driven, lofted
  std::string_view feet;   // front, back
  float climax;            // seconds, for a ball that loses pace off the pitch
  float edges;             // share of its edges to the off side; none: -1
  BallRule rule = {};
  bool blends = false;
};

// clang-format off
constexpr BallRule aboveAtWicket(float y, FullBall full = FullBall::reached) { return {.at = At::wicket, .above = y, .fullBall = full}; }
constexpr BallRule aboveAtCrease(float y, bool onlyUnderSwipe = false) { return {.at = At::crease, .above = y, .onlyUnderSwipe = onlyUnderSwipe}; }
constexpr BallRule belowAtCrease(float y) { return {.at = At::crease, .below = y}; }
constexpr BallRule nearMiddle(float y, FullBall full, bool onlyUnderSwipe = false) { return {.fromMiddle = y, .onlyUnderSwipe = onlyUnderSwipe, .fullBall = full}; }

constexpr std::array kRows{
  //  movement                     name                     object                   direction likeness across       height          where    launch      joystick    force  kinds feet  climax edges, rule
  Row{"BallLeave",                 "",                      "",                         0,      2, { -0.9f,   0.9f}, {    0,     2}, kFront,  {  0,   0}, {  0,   0},     0, "",   "FB", 0.52f, -1},
  Row{"StraightDefensiveShot",     "",                      "",                         0,   0.6f, { -0.6f,   0.5f}, {    0,  1.2f}, kFront,  {-12,   0}, {-10,   2},  0.2f, "B",  "F",  0.52f, 0.75f, aboveAtCrease(0.6f, true), true},
  Row{"BackfootDefensiveShot",     "",                      "",                         0,   0.6f, { -0.6f,   0.5f}, { 0.6f,  1.6f}, kBack,   {-12,   0}, {-10,   2},  0.2f, "B",  "B",  0.45f, 0.6f, {.fullBall = FullBall::asOthers}},
  Row{"DriveShot",                 "",                      "",                         0,   0.8f, { -0.5f,   0.4f}, {    0,  1.4f}, kFront,  {  0,  28}, { 22,  36},  0.6f, "L",  "FB", 0.52f, 0.5f},
  Row{"StraightDriveOnShot",       "",                      "",                         0,  0.95f, { -0.4f,   0.3f}, {    0,  0.7f}, kFront,  {-25,  20}, {  0,  10}, 0.58f, "BD", "F",  0.52f, 0.5f, {}, true},
  Row{"OnDriveOnShot",             "",                      "",                       -26,   0.8f, { -0.3f,   0.5f}, {    0,  0.7f}, kFront,  {-25,  20}, {  0,  10}, 0.56f, "BD", "F",  0.52f, 0.6f, belowAtCrease(0.6f)},
  Row{"CoverDrive",                "",                      "",                        48,   0.8f, { -0.8f, -0.05f}, {    0,  0.8f}, kFront,  {-25,  20}, {  0,  10}, 0.58f, "D",  "F",  0.52f, 0.5f},
  Row{"CoverDriveClassic",         "",                      "",                        49,  0.75f, { -0.8f,      0}, {    0,  0.8f}, kFront,  {-25,  20}, {  0,  10}, 0.58f, "BD", "F",  0.52f, 0.6f},
  Row{"CoverDriveOffShot",         "",                      "",                        24,  0.75f, { -0.6f,   0.1f}, {    0,  0.8f}, kFront,  {-25,  20}, {  0,  10}, 0.58f, "BD", "F",  0.52f, 0.6f},
  Row{"CoverDriveOuter",           "",                      "",                        45,   0.7f, { -0.8f,  0.15f}, {    0, 1.35f}, kFront,  {-16,  36}, { 20,  36}, 0.66f, "L",  "FB", 0.52f, 0.5f},
  Row{"SquareDriveShot",           "",                      "",                        77,   0.8f, { -1.1f,  -0.3f}, {    0,  0.8f}, kFront,  {-25,  20}, {  0,  10}, 0.54f, "BD", "F",  0.52f, 0.5f},
  Row{"FlickShot",                 "",                      "",                       -72,   0.7f, {-0.15f,   0.6f}, {    0,  0.9f}, kFront,  {-25,  20}, {  0,  14}, 0.52f, "BD", "F",  0.52f, -1},
  Row{"LegGlanceShot",             "",                      "",                      -145,   0.7f, {-0.05f,   0.7f}, { 0.1f,  1.1f}, kFront,  { -6,   8}, { -5,   8}, 0.45f, "BD", "FB", 0.52f, -1},
  Row{"BackfootStraightDriveShot", "BackfootStraightDrive", "",                         0,   0.8f, { -0.4f,   0.3f}, { 0.6f,  1.4f}, kBack,   { -4,   8}, { -2,  10}, 0.55f, "BD", "B",  0.45f, 0.5f, aboveAtWicket(0.65f)},
  Row{"BackfootOnDriveShot",       "",                      "BackfootOnDriveOnShot",  -28,   0.8f, { -0.2f,   0.5f}, { 0.6f,  1.4f}, kBack,   { -4,   8}, { -2,  10}, 0.55f, "BD", "B",  0.45f, 0.4f, aboveAtWicket(0.65f, FullBall::never)},
  Row{"BackfootOffDriveShot",      "BackfootOffDrive",      "BackFootOffDriveShot",    27,   0.8f, { -0.6f,   0.1f}, { 0.6f,  1.4f}, kBack,   { -4,   8}, { -2,  10}, 0.55f, "BD", "B",  0.45f, 0.6f, aboveAtWicket(0.65f, FullBall::asOthers)},
  Row{"BackfootCoverDrive",        "",                      "",                        55,  0.75f, { -0.8f, -0.05f}, {0.55f,  1.4f}, kBack,   { -4,   8}, { -2,  10}, 0.58f, "BD", "B",  0.45f, 0.8f, aboveAtWicket(0.6f)},
  Row{"BackfootPullPunchShot",     "",                      "",                       -52,   0.8f, { -0.3f,   0.5f}, { 0.6f,  1.5f}, kPulled, { -6,  12}, {  0,  15}, 0.56f, "BD", "B",  0.45f, -1, aboveAtCrease(0.65f)},
  Row{"CutShot",                   "",                      "",                        90,  0.75f, { -1.1f,  -0.3f}, { 0.4f,  1.5f}, kBack,   {-25,  20}, { -2,  10}, 0.58f, "D",  "B",  0.45f, 0.35f},
  Row{"SquareCutShot",             "",                      "",                        92,  0.75f, { -1.2f,  -0.4f}, { 0.6f,  1.6f}, kBack,   {-25,  20}, {  0,  14}, 0.58f, "BD", "B",  0.45f, 0.7f},
  Row{"LateCutShot",               "",                      "",                       147,   0.8f, { -0.8f,  -0.1f}, { 0.3f,  1.2f}, kBack,   { -4,   6}, { -5,   5},  0.4f, "BD", "B",  0.45f, 0.5f},
  Row{"UpperCutShot",              "",                      "",                       145,   0.7f, {    -1,  -0.1f}, { 1.1f,     2}, kBack,   { 25,  48}, { 25,  48},  0.5f, "L",  "B",  0.45f, 0.4f},
  Row{"PullShot",                  "",                      "",                       -82,  0.75f, {-0.45f,   0.5f}, {0.55f,  1.7f}, kPulled, {-20,  34}, { 16,  36}, 0.66f, "L",  "B",  0.45f, -1, aboveAtCrease(0.6f)},
  Row{"PullBackShot",              "PullBack",              "",                      -117,  0.75f, { -0.2f,   0.6f}, { 0.6f,  1.6f}, kPulled, {-25,  20}, {  0,  18}, 0.52f, "BD", "B",  0.45f, -1, aboveAtCrease(0.6f)},
  Row{"PullFlatShot",              "",                      "",                       -65,  0.75f, {-0.45f,   0.5f}, { 0.3f,  0.8f}, kPulled, {-25,  18}, { -2,  10}, 0.56f, "BD", "B",  0.45f, -1, belowAtCrease(0.65f)},
  Row{"HookShot",                  "",                      "",                      -117,  0.75f, { -0.3f,   0.6f}, { 1.2f,     2}, kPulled, {  0,  42}, { 12,  42},  0.6f, "L",  "B",  0.45f, -1},
  Row{"HookShot2",                 "",                      "",                      -147,  0.75f, { -0.1f,   0.7f}, { 1.2f,     2}, kPulled, {  5,  45}, {  5,  20}, 0.52f, "BD", "B",  0.45f, 0.5f},
  Row{"SweepShot",                 "",                      "",                      -105,   0.8f, { -0.4f,   0.6f}, {    0,  0.7f}, kSwept,  { -5,  12}, { -3,  10},  0.5f, "BD", "F",  0.52f, 0.5f, nearMiddle(0.2f, FullBall::reached, true), true},
  Row{"SlogSweepShot",             "",                      "",                       -62,  0.85f, { -0.5f,   0.4f}, {    0,  1.1f}, kSwept,  {  0,  42}, { 25,  42},  0.7f, "L",  "FB", 0.52f, 0.5f},
  Row{"ReverseSweep",              "",                      "",                       107, 0.985f, { -0.6f,   0.2f}, {    0,  0.6f}, kSwept,  { -5,  12}, { -3,  12}, 0.45f, "D",  "F",  0.52f, -1},
  Row{"ReverseShot",               "",                      "",                        85, 0.985f, { -0.6f,   0.2f}, { 0.1f,  0.8f}, kSwept,  {  0,  36}, { 18,  38}, 0.52f, "L",  "F",  0.52f, -1, nearMiddle(0.13f, FullBall::asOthers)},
  Row{"ReverseShotSlower",         "",                      "",                       142, 0.985f, { -0.6f,   0.2f}, { 0.1f,  0.7f}, kSwept,  { -5,   8}, { -5,   8}, 0.36f, "BD", "F",  0.52f, -1, nearMiddle(0.13f, FullBall::asOthers)},
  Row{"RampShot",                  "",                      "",                       165,  0.95f, { -0.5f,   0.4f}, { 0.6f,  1.6f}, kPulled, { 25,  50}, { 25,  50}, 0.44f, "L",  "B",  0.45f, -1},
  Row{"ScoopShot",                 "",                      "",                      -162,  0.95f, { -0.4f,   0.5f}, {    0,  0.7f}, kFront,  { 30,  50}, { 30,  50}, 0.44f, "L",  "F",  0.52f, -1},
  Row{"HelicopterShot",            "",                      "",                       -37,  0.75f, { -0.4f,   0.5f}, {    0,  0.9f}, kFront,  {  0,  34}, { 20,  38},  0.7f, "L",  "F",  0.52f, -1},
  Row{"UnorthodoxShot",            "Unorthodox",            "",                        62,  0.97f, { -0.6f,   0.4f}, { 0.2f,  1.4f}, kPulled, {-10,  28}, { 15,  34}, 0.56f, "L",  "FB", 0.45f, -1},
};
// clang-format on

engine::Object& pointAt(engine::Object& parent, vec3 place) {
  auto& point = *new engine::Object("cube", &parent);
  point.setLocalPosition(place);
  return point;
}

/// The bat comes down behind the ball: three points of the swing. They lie in the right-hander's frame.
void addBatPositions(CoverDrive& drive, vec3 meeting, engine::Object& frame) {
  for (const float along : {-0.12f, 0.0f, 0.12f}) {
    drive.BatPositions.push_back(pointAt(frame, meeting + vec3(0, 0, along)));
    drive.AnimationTimes.push_back((drive.timeRequiredToReachShotClimax - along * 0.1f) / drive.data.animationDuration);
  }
}

template <class Kind>
std::vector<Kind> read(std::string_view letters, std::string_view all) {
  std::vector<Kind> kinds;
  for (const char c : letters) kinds.push_back(static_cast<Kind>(all.find(c)));
  return kinds;
}

ShotBase& makeShot(const Row& row, int number, engine::Object& mark) {
  auto& object = *new engine::Object(std::string(row.object.empty() ? row.movement : row.object), &mark);
  // It is enabled with its direction known.
  object.hide();
  CoverDrive* const coverDrive = row.movement == "CoverDrive" ? &object.add<CoverDrive>() : nullptr;
  ShotBase& shot = coverDrive ? *coverDrive : object.add<ShotBase>();
  shot.shotName = row.name.empty() ? row.movement : row.name;
  shot.shotNumber = number;
  const float angle = glm::radians(row.direction);
  shot.shotSwipeDirection = {-std::sin(angle), -std::cos(angle), 0};
  shot.ShotSelectionMagnitude = row.likeness;
  const vec3 meeting{row.across.middle() - kMark, row.height.middle(), row.along};
  shot.cube = pointAt(object, meeting);
  shot.allowedDeltaXDeviation = row.across.size();
  shot.allowedDeltaYDeviation = row.height.size();
  shot.rule = row.rule;
  shot.blends = row.blends;
  shot.minElevation = row.launch.from;
  shot.maxElevation = shot.curentElevation = row.launch.to;
  shot.maxForce = row.force;
  if (row.edges >= 0) shot.edgeToOffSide = row.edges;
  shot.timeRequiredToReachShotClimax = row.climax;
  shot.deltaPositionFromFinalPosition = -row.along;
  shot.data = {.allowedShotTypes = read<SHOT_TYPE>(row.kinds, "BDL"),
               .allowedFootWork = read<SHOT_FOOT>(row.feet, "FB"),
               .baseMinElevation = row.joystickLaunch.from,
               .baseMaxElevation = row.joystickLaunch.to,
               .hitZone = shot.cube,
               .xDeviation = shot.allowedDeltaXDeviation,
               .yDeviation = shot.allowedDeltaYDeviation,
               .defspeedMultiplier = 1,
               .perfectFrameNormalizedTime = 40,
               .animationDuration = 1.5f};
  if (coverDrive) addBatPositions(*coverDrive, meeting, *mark.parent());
  object.show();
  return shot;
}

}  // namespace

std::vector<ShotBase*> makeShots(engine::Object& mark) {
  std::vector<ShotBase*> shots;
  for (const Row& row : kRows) shots.push_back(&makeShot(row, static_cast<int>(shots.size()) + 1, mark));
  return shots;
}

}  // namespace Kova::Core::BattingSystem
