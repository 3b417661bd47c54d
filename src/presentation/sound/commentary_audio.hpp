#pragma once

#include <deque>
#include <memory>
#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "presentation/sound/commentary_sound_pack.hpp"

namespace Kova::Core::Common {
struct BallChar;
}

/// Voices the match: one operation for each moment of play. Lines never overlap; they wait for their turn. Many moments
/// stir the crowd too.
class CommentaryAudio : public engine::Single<CommentaryAudio> {
 public:
  using Ball = std::shared_ptr<Kova::Core::Common::BallChar>;

  /// That of the language in force.
  engine::Ref<CommentarySoundPack> commentaryPack;
  /// The welcome has given way to the anthem.
  bool anthemStarted = false;

  /// Says it as soon as nobody speaks. A line that would have to wait for longer than so many seconds of play is left
  /// out: what it is about has passed.
  void PlayEvent(std::string_view customEvent, float patience = kAnyTime);
  /// Empties the queue. What is being said goes on.
  void forgetLines();
  /// Takes the lines and the pack of the language that the settings name.
  void useLanguage();

  // The pause menu.
  void pauseClip();
  void resumeClip();

  // After a ball.
  void DotBall(const Ball& lastBall);
  void BattingSingle();
  void BattingDouble();

  // While it is in play.
  void goodHit(engine::vec3 velocity, bool isEdge = false);
  /// The ball is up for so many seconds more.
  void inTheAir(float seconds);
  void four(int bounceValue);
  void BattingSix();
  void NiceCatchSentence();
  /// The catch is complete, whether or not it costs a wicket.
  void caught();
  void dropped();
  /// The ball has broken the stumps, or was caught, off a free hit or no-ball: the batsman stays in.
  void wicketDoesNotCount();
  void NiceFielding2Words();
  void fumbled();
  /// The stumps are broken before a batsman is home; the umpire has not decided yet.
  void BattingRunOut();
  void runOutGiven();

  // Around the play.
  void StadiumRoamWelcome();
  void StopWelcomeCommentry();
  void TeamWalkin();
  void RainInterruption();
  void InningOverAllOut();
  void InningOverOversFinished();
  /// The winners celebrate on the field.
  void winnersCelebrate();
  void MatchOverWon();
  void MatchOverLoss();
  void MatchOverTie();

 private:
  static constexpr float kAnyTime = 1e9f;
  struct Line {
    std::string event;
    double latest = 0;  // game time
  };

  void wake() override;
  void destroyed() override;

  void say(const std::string& line);
  /// The next line, once one is over.
  void PlayQueue();
  void dotBall(const Ball& bc, const Ball& lastBc);
  void BattingFour();

  engine::Object& audioSource = anchor("commentator");
  bool eventPlaying = false;
  std::deque<Line> soundEventQueue;

  /// The struck ball's first speed, in m/s, and whether it came off the edge.
  float hitSpeed = 0;
  bool isEdged = false;
  /// Its story has been told: nothing more is said once it is dead.
  Ball toldBall;

  // What has happened so often makes lines take turns, each from a start of its own.
  int dotBalls = 1;
  int bouncedFours = 3;  // with one bounce
  int ceremonies = 1;    // welcome and walk-in
  int allOuts = 5;
};
