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

  void PlayEvent(std::string_view customEvent);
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
  void goodHit(engine::vec3 velocity);
  void four(int bounceValue);
  void BattingSix();
  void BattingRunOut();
  void NiceCatchSentence();
  void NiceFielding2Words();

  // Around the play.
  void StadiumRoamWelcome();
  void StopWelcomeCommentry();
  void TeamWalkin();
  void RainInterruption();
  void InningOverAllOut();
  void InningOverOversFinished();
  void MatchOverWon();
  void MatchOverLoss();
  void MatchOverTie();

 private:
  void wake() override;
  void destroyed() override;

  void say(const std::string& line);
  /// The next line, once one is over.
  void PlayQueue();
  void dotBall(const Ball& bc, const Ball& lastBc);
  void BattingFour();

  engine::Object& audioSource = anchor("commentator");
  bool eventPlaying = false;
  std::deque<std::string> soundEventQueue;

  // What has happened so often makes lines take turns, each from a start of its own.
  int dotBalls = 1;
  int bouncedFours = 3;  // with one bounce
  int ceremonies = 1;    // welcome and walk-in
  int allOuts = 5;
};
