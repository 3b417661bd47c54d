#pragma once

#include <functional>
#include <memory>
#include <string>

#include "ballplay/bowling_styles.hpp"
#include "ballplay/shot_base.hpp"
#include "core/control_type.hpp"
#include "engine/maths.hpp"
#include "engine/random.hpp"
#include "match/ball_char.hpp"
#include "match/innings.hpp"

/// Ball play by itself, in tables and pictures. Each of these answers false where what it finds is wrong.
namespace nets {

using Kova::Core::Common::ControlType;

bool printPath(Kova::Core::Common::BallDelivery kind, float kmh, engine::vec3 marker);
bool printLengths();
bool printOvers();
bool drawWheel(const std::string& file);
bool tryRandomHits();
bool fitCurves(const std::string& file);
bool playNewcomers(const std::string& difficulty);
bool playNewBowlers(const std::string& difficulty);
/// Who blocks, who hits for the ropes and who plays each ball where it comes, and what each gets for it.
bool playManners(ControlType controls, const std::string& difficulty, const std::string& mode);
/// What comes of one plan that is kept up for so many balls at least, batting and bowling, at each difficulty. Of those
/// with this word in their names.
bool playPlans(ControlType controls, int balls, std::string_view word, const std::string& mode);
/// Whole innings of one stroke into each fixed direction, every so many degrees, beside those of who reads the field.
bool playBlindly(ControlType controls, const std::string& difficulty, int innings, int step);
/// Levels of the career, so often each, batted by a newcomer or by the computer.
bool playLevels(ControlType controls, bool byNewcomer, int tries, int first, int last);
bool playCards(int tries);
/// So many of each length, for the rivals of the contests: writes resources/server/contest_innings.json.
bool recordInnings(const std::string& file, int count);

/// Matches of the computer against itself, one after the other for as long as balls are asked for.
class Practice {
 public:
  explicit Practice(ControlType controls, std::string difficulty = "EASY", std::string mode = "match");

  /// Each match has its own luck.
  void openMatch();
  /// Plays on until the next ball is to be chosen.
  void nextBall();
  /// Throws where the innings does not get there.
  static void runTo(InningStates::State state);

 private:
  ControlType controls;
  std::string difficulty, mode;
  std::uint64_t matches = 0;
};

using Delivery = std::shared_ptr<Kova::Core::Common::BallChar>;

/// The user answers the next ball with this stroke, so long after the ring has closed; he may aim before. Its score
/// comes later.
Delivery playBall(float late, const std::function<void()>& stroke, const std::function<void()>& aim = {});
/// For `playBall`: what these controls need for such a stroke while the bowler runs up, and what as the ring closes.
void prepareStroke(ControlType controls, Kova::Core::BattingSystem::SHOT_TYPE kind, engine::vec2 way);
void makeStroke(ControlType controls, Kova::Core::BattingSystem::SHOT_TYPE kind, engine::vec2 way);
/// The way of a stroke past the fielders, as the stick is pulled, of those that the next ball allows.
engine::vec2 wayIntoGap(bool isLofted);
/// The user bowls the next ball by these presses. Its score comes later.
Delivery bowlBall(const std::function<void()>& presses);
/// How fast the next ball leaves a newcomer's bat if he plays so long after the ring has closed; 0 where he misses.
float speedOfHit(ControlType controls, float late);
/// As a hand errs, in seconds: mostly by less than a tenth.
float drawError(engine::Random& random);

/// Writes an SVG file; false, and says so, where it cannot.
bool writePicture(const std::string& file, std::string_view viewBox, const std::string& shapes);

}  // namespace nets
