// All strokes, one row each, for a right-hander.

#include <algorithm>
#include <glm/trigonometric.hpp>

#include "ballplay/batting/shot_system_lib.hpp"

namespace Kova::Core::BattingSystem {

using engine::vec3;

namespace {

using At = BallRule::At;
using FullBall = BallRule::FullBall;
using enum ShotTrait;

// Where the bat is when it meets the ball, from the striker's mark along the pitch.
constexpr float kSwept = -1.2f, kPulled = -0.8f, kFront = -0.4f, kBack = 0.3f;
/// Seconds from the start of a stroke to its climax, shorter than the movement's own: the ball slows down off the
/// pitch.
constexpr float kClimaxFront = 0.53f, kClimaxBack = 0.51f;
/// The speed of a stroke with the joystick controls. It can be hurried to meet the ball but never slowed, so that it
/// must be slow enough for a spinner's.
constexpr float kUnhurried = 0.66f;
/// The mark of a right-hander, beside middle stump.
constexpr float kMark = 0.27f;

struct Range {
  float from, to;
  constexpr float middle() const { return (from + to) / 2; }
  constexpr float size() const { return to - from; }
};

struct Row {
  std::string_view movement;  // the animator's state
  std::string_view called;    // the name that players read
  /// Called for by hits in this direction, and up to so many degrees beside it: 0 goes back past the bowler, 90 to
  /// point, -90 to square leg.
  float direction, within;
  // The balls that it reaches, in centimetres: across the pitch from middle stump, and high; and where they are met.
  Range across, height;
  float along;
  Range launch, joystickLaunch;  // degrees off the ground
  float force;                   // percent
  std::string_view kinds;        // blocked, driven, lofted
  std::string_view feet;         // front, back
  float edges;                   // percent that go to the off side; -1 where there are none
  ShotTrait traits{};
  BallRule rule = {};
  bool blends = false;
};

// clang-format off
constexpr BallRule aboveAtWicket(float y, FullBall full = FullBall::reached) { return {.at = At::wicket, .above = y, .fullBall = full}; }
constexpr BallRule aboveAtCrease(float y, bool onlyForSwipes = false) { return {.at = At::crease, .above = y, .onlyForSwipes = onlyForSwipes}; }
constexpr BallRule belowAtCrease(float y) { return {.at = At::crease, .below = y}; }
constexpr BallRule nearMiddle(float y, FullBall full, bool onlyForSwipes = false) { return {.fromMiddle = y, .onlyForSwipes = onlyForSwipes, .fullBall = full}; }

constexpr Row kRows[]{
    //                                                             within                                                             kinds
    //                           called                      direction ball across   height      where    launch      joystick    force     feet  edges, traits, rule, blends
    {"BallLeave",                "Leave",                      0,  0, { -90,   90}, {  0, 200}, kFront,  {  0,   0}, {  0,   0},  0, "",   "FB", -1},
    {"StraightDefensiveShot",    "Forward Defence",            0,110, { -80,   40}, {  0, 120}, kFront,  {-12,   0}, {-10,   2}, 14, "B",  "F",  75, noPower, aboveAtCrease(0.6f, true), true},
    {"BackfootDefensiveShot",    "Backfoot Defence",           0,110, { -80,   40}, { 60, 160}, kBack,   {-12,   0}, {-10,   2}, 14, "B",  "B",  60, noPower | tame, {.fullBall = FullBall::asOthers}},
    {"DriveShot",                "Lofted Drive",               0, 75, { -50,   38}, {  0, 140}, kFront,  {  0,  28}, { 28,  42}, 45, "L",  "FB", 50, notBySwipe},
    {"StraightDriveOnShot",      "Straight Drive",             0, 18, { -40,   30}, {  0,  70}, kFront,  {-25,  20}, {  0,  17}, 58, "D",  "F",  50, annoys, {}, true},
    {"OnDriveOnShot",            "On Drive",                 -26, 75, { -30,   38}, {  0,  70}, kFront,  {-25,  20}, {  0,  17}, 56, "D",  "F",  60, {}, belowAtCrease(0.6f)},
    {"CoverDrive",               "Cover Drive",               48, 75, { -80,   -5}, {  0,  80}, kFront,  {-25,  20}, {  0,  17}, 58, "D",  "F",  50},
    {"CoverDriveClassic",        "Cover Drive",               49, 75, { -80,    0}, {  0,  80}, kFront,  {-25,  20}, {  0,  17}, 58, "D",  "F",  60, annoys},
    {"CoverDriveOffShot",        "Off Drive",                 24, 75, { -60,   10}, {  0,  80}, kFront,  {-25,  20}, {  0,  17}, 58, "D",  "F",  60},
    {"CoverDriveOuter",          "Inside-out Drive",          45, 75, { -80,   15}, {  0, 135}, kFront,  {-16,  36}, { 28,  42}, 49, "L",  "FB", 50},
    {"SquareDriveShot",          "Square Drive",              77, 75, { -90,  -30}, {  0,  80}, kFront,  {-25,  20}, {  0,  17}, 54, "D",  "F",  50},
    {"FlickShot",                "Flick",                    -72, 75, { -15,   39}, {  0,  90}, kFront,  {-25,  20}, {  0,  21}, 52, "D",  "F",  -1, annoys},
    {"LegGlanceShot",            "Leg Glance",              -145, 45, { -20,   45}, {  0, 120}, kFront,  { -6,   8}, { -5,   8}, 45, "BD", "FB", -1},
    {"BackfootStraightDriveShot","Backfoot Straight Drive",    0, 75, { -40,   30}, { 60, 140}, kBack,   { -4,   8}, { -2,  17}, 55, "D",  "B",  50, annoys | tame, aboveAtWicket(0.65f)},
    {"BackfootOnDriveShot",      "Backfoot On Drive",        -28, 75, { -20,   38}, { 60, 140}, kBack,   { -4,   8}, { -2,  17}, 55, "D",  "B",  40, annoys | tame, aboveAtWicket(0.65f, FullBall::never)},
    {"BackfootOffDriveShot",     "Backfoot Off Drive",        27, 75, { -60,   10}, { 60, 140}, kBack,   { -4,   8}, { -2,  17}, 55, "D",  "B",  60, tame, aboveAtWicket(0.65f, FullBall::asOthers)},
    {"BackfootCoverDrive",       "Backfoot Cover Drive",      55, 75, { -80,   -5}, { 55, 140}, kBack,   { -4,   8}, { -2,  17}, 58, "D",  "B",  80, tame, aboveAtWicket(0.6f)},
    {"BackfootPullPunchShot",    "Short-arm Pull",           -52, 75, { -30,   38}, { 60, 150}, kPulled, { -6,  12}, {  0,  22}, 56, "D",  "B",  -1, annoys | littlePower, aboveAtCrease(0.65f)},
    {"CutShot",                  "Cut",                       90, 75, { -90,  -30}, { 40, 150}, kBack,   {-25,  20}, { -2,  17}, 58, "D",  "B",  35, annoys},
    {"SquareCutShot",            "Square Cut",                92, 75, { -90,  -40}, { 60, 160}, kBack,   {-25,  20}, {  0,  21}, 58, "D",  "B",  70},
    {"LateCutShot",              "Late Cut",                 147, 37, { -90,    0}, { 20, 130}, kBack,   { -4,   6}, { -5,   5}, 40, "BD", "B",  50, deflects | annoys | risky},
    {"UpperCutShot",             "Upper Cut",                145, 60, { -90,  -10}, {110, 200}, kBack,   { 25,  48}, { 28,  48}, 50, "L",  "B",  40, deflects | annoys | fullPower},
    {"PullShot",                 "Pull",                     -82, 75, { -45,   55}, { 55, 170}, kPulled, {-20,  34}, { 27,  42}, 49, "L",  "B",  -1, {}, aboveAtCrease(0.6f)},
    {"PullBackShot",             "Pull",                    -117, 75, { -20,   55}, { 60, 160}, kPulled, {-25,  20}, {  0,  25}, 52, "D",  "B",  -1, risky, aboveAtCrease(0.6f)},
    {"PullFlatShot",             "Flat Pull",                -65, 75, { -45,   55}, { 30,  80}, kPulled, {-25,  18}, { -2,  17}, 56, "D",  "B",  -1, annoys, belowAtCrease(0.65f)},
    {"HookShot",                 "Hook",                    -117, 60, { -30,   38}, {120, 200}, kPulled, {  0,  42}, { 27,  42}, 45, "L",  "B",  -1, annoys},
    {"HookShot2",                "Hook",                    -147, 41, { -10,   38}, {120, 200}, kPulled, {  5,  45}, {  5,  27}, 52, "D",  "B",  50, risky},
    {"SweepShot",                "Sweep",                   -105, 60, { -40,   70}, {  0,  70}, kSwept,  { -5,  12}, { -3,  17}, 50, "D",  "F",  50, kneels | deflects | annoys | tame, nearMiddle(0.2f, FullBall::reached, true), true},
    {"SlogSweepShot",            "Slog Sweep",               -62, 60, { -50,   70}, {  0, 110}, kSwept,  {  0,  42}, { 28,  44}, 52, "L",  "FB", 50},
    {"ReverseSweep",             "Reverse Sweep",            107, 10, { -60,   20}, {  0,  60}, kSwept,  { -5,  12}, { -3,  19}, 45, "D",  "F",  -1, notInTests | kneels | annoys | risky},
    {"ReverseShot",              "Switch Hit",                85, 10, { -60,   20}, { 10,  80}, kSwept,  {  0,  36}, { 27,  40}, 39, "L",  "F",  -1, notInTests | kneels | annoys | risky, nearMiddle(0.13f, FullBall::asOthers)},
    {"ReverseShotSlower",        "Reverse Dab",              142, 10, { -60,   20}, { 10,  70}, kSwept,  { -5,   8}, { -5,  15}, 36, "D",  "F",  -1, notInTests | kneels | annoys, nearMiddle(0.13f, FullBall::asOthers)},
    {"RampShot",                 "Ramp",                     165, 18, { -50,   38}, { 60, 160}, kPulled, { 25,  50}, { 30,  50}, 44, "L",  "B",  -1, notInTests | deflects | annoys},
    {"ScoopShot",                "Scoop",                   -162, 18, { -40,   38}, {  0,  70}, kFront,  { 30,  50}, { 30,  50}, 44, "L",  "F",  -1, notInTests | deflects | annoys},
    {"HelicopterShot",           "Helicopter",               -37, 41, { -40,   38}, {  0,  90}, kFront,  {  0,  34}, { 28,  42}, 52, "L",  "F",  -1, notInTests | fullPower},
    {"UnorthodoxShot",           "Slap",                      62, 14, { -60,   38}, { 20, 140}, kPulled, {-10,  28}, { 27,  40}, 42, "L",  "FB", -1, notInTests | annoys | risky},
};
// clang-format on

/// The name by which the rules know a stroke. For some it is not that of the movement.
std::string_view shotNameOf(std::string_view movement) {
  constexpr std::string_view kShorter[]{"BackfootStraightDriveShot", "BackfootOffDriveShot", "PullBackShot",
                                        "UnorthodoxShot"};
  if (std::ranges::count(kShorter, movement) > 0) movement.remove_suffix(std::string_view("Shot").size());
  return movement;
}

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
  auto& object = *new engine::Object(std::string(row.movement), &mark);
  // Hidden until the stroke knows its direction, which it reads when it is enabled.
  object.hide();
  CoverDrive* const coverDrive = row.movement == "CoverDrive" ? &object.add<CoverDrive>() : nullptr;
  ShotBase& shot = coverDrive ? *coverDrive : object.add<ShotBase>();
  shot.shotName = shotNameOf(row.movement);
  shot.called = row.called;
  shot.traits = row.traits;
  shot.shotNumber = number;
  const float angle = glm::radians(row.direction);
  shot.shotSwipeDirection = {-std::sin(angle), -std::cos(angle), 0};
  // No input calls for a leave.
  shot.ShotSelectionMagnitude = row.within > 0 ? std::cos(glm::radians(row.within)) : 2;
  const vec3 meeting{row.across.middle() / 100 - kMark, row.height.middle() / 100, row.along};
  shot.cube = pointAt(object, meeting);
  shot.allowedDeltaXDeviation = row.across.size() / 100;
  shot.allowedDeltaYDeviation = row.height.size() / 100;
  shot.rule = row.rule;
  shot.blends = row.blends;
  shot.minElevation = row.launch.from;
  shot.maxElevation = shot.curentElevation = row.launch.to;
  shot.maxForce = row.force / 100;
  if (row.edges >= 0) shot.edgeToOffSide = row.edges / 100;
  shot.timeRequiredToReachShotClimax = row.feet.starts_with('F') ? kClimaxFront : kClimaxBack;
  shot.deltaPositionFromFinalPosition = -row.along;
  shot.data = {.allowedShotTypes = read<SHOT_TYPE>(row.kinds, "BDL"),
               .allowedFootWork = read<SHOT_FOOT>(row.feet, "FB"),
               .baseMinElevation = row.joystickLaunch.from,
               .baseMaxElevation = row.joystickLaunch.to,
               .hitZone = shot.cube,
               .xDeviation = shot.allowedDeltaXDeviation,
               .yDeviation = shot.allowedDeltaYDeviation,
               .defspeedMultiplier = kUnhurried,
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
