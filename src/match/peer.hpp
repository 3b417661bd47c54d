#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/ui/sprite.hpp"

class CutScene;
enum class CutSceneStatus : int;
struct Stroke;
namespace engine {
class Random;
}
namespace Kova::Core::BowlingSystem {
struct BallDeliveryOutcome;
}
namespace Kova::Core::Common {
struct BallChar;
}
namespace Kova::Core::FieldingSystem {
struct CatchCalculationsOutputs;
struct FieldingCalculationsOutputs;
}  // namespace Kova::Core::FieldingSystem

/// The other device of a realtime match: what the match tells it and asks of it, in the order of a ball. Both devices
/// play the whole match, and this keeps them alike.
///
/// As it stands here nobody is there: what is told goes nowhere, every answer lets the match go on, and the computer
/// plays the other side. A session derives its own form and puts it in place with `meet`.
///
/// What both may rely on:
/// - The bowling side's device decides the field and the delivery, the batting side's all that comes of it.
/// - The match tells a thing once, as soon as it is settled here. What it asks it asks again each frame: no call waits.
/// - What comes from the other device is checked before the match sees it: players who exist, numbers that can be.
/// - What any listener may know is not told here. The states of a ball, its score and wickets are `MatchEvents`.
/// - What moves the match on this device is called there, as a finger would: a stroke, a run, a field, a bowler's side.
class Peer {
 public:
  Peer() = default;
  Peer(const Peer&) = delete;
  virtual ~Peer() = default;

  /// From now on the match is played with `other`; with nobody where it is null.
  static void meet(Peer* other);

  // Who is there.
  virtual bool isThere() const { return false; }
  /// It says what a person's device would, but this device plays its strokes and fields for it.
  virtual bool isBot() const { return false; }
  /// How well a bot bats, as in `Difficulty`. The match's own difficulty is the user's.
  virtual std::string_view botLevel() const { return {}; }
  /// They play by appointment, and for no coins.
  virtual bool isFriend() const { return false; }
  /// Both are in the session at this moment.
  virtual bool isOnline() const { return true; }
  virtual bool hasForfeited() const { return false; }
  /// Of this device: 0 or 1. The other player has the other number.
  virtual int number() const { return 0; }
  struct Person {
    std::string name;
    engine::ui::Sprite picture;
  };
  virtual Person person(int /*number*/) const { return {}; }
  /// Milliseconds, as text.
  virtual std::string ping() const { return "0"; }

  // What both draw alike.
  /// Every ball's draws follow from it.
  virtual std::uint64_t matchSeed();
  /// For what each device works out for itself and must find the same; `own` where nobody is there.
  virtual engine::Random& draws(engine::Random& own) { return own; }

  // Between two balls.
  /// Both wait for each other at the start of a cutscene and at its end. Whoever ends a choice has made it.
  virtual void tellCutScene(const CutScene& /*scene*/, CutSceneStatus /*status*/) {}
  /// One of the two has come further in the cutscene that plays: shows who is waited for.
  virtual void cutSceneMovedOn() {}
  /// Player 1 throws the coin, and the winner chooses.
  struct Toss {
    std::optional<bool> hasWon, batsFirst;
  };
  virtual void tellToss(const Toss& /*ours*/) {}
  virtual Toss toss() const { return {}; }
  /// The time for a choice: `whenOver` makes it for who has not. A step is a part of it; 0 s are the whole rest.
  virtual void limitTime(float /*seconds*/, std::function<void()> /*whenOver*/) {}
  virtual void limitStep(float /*seconds*/, std::function<void()> /*whenOver*/) {}
  virtual void endTimeLimit() {}

  // A ball.
  /// The captain looks at the field, for which play stops, or is done with it: it stands as he wants it. Of a bot's
  /// side this device tells it.
  virtual void tellField(bool /*isBeingSet*/) {}
  /// What the bowler has chosen so far, which the other bowling screen shows. Only that screen reads the text.
  enum class BowlersStep { delivery, swing, place, speed };
  virtual void tellBowlersStep(BowlersStep /*step*/, const std::string& /*text*/) {}
  virtual void SendBowlerSide(bool /*left*/) {}
  virtual void SendNextBallInfo(const Kova::Core::BowlingSystem::BallDeliveryOutcome& /*delivery*/) {}
  /// The other side's; null until it is known.
  virtual const Kova::Core::BowlingSystem::BallDeliveryOutcome* delivery() const { return nullptr; }
  /// Both know the bowler and what he will bowl.
  virtual bool mayRunUp() const { return true; }
  /// The batsman steps aside at this moment.
  virtual void SendStaffing(bool /*left*/) {}
  /// What he does between the wickets at this moment.
  enum class Running { run, runFast, cancelRun, dive };
  virtual void SendRun(Running /*action*/) {}
  /// The ball breaks his wicket at this moment.
  virtual void SendFakeBowledData() {}
  /// His stroke, and again when more is known: first the choice, where bat and ball may miss each other, then where the
  /// ball goes, or that it has struck his body.
  virtual void SendShotData(const Stroke& /*stroke*/) {}
  /// The other side's stroke at this ball; null until it is known. One without a shot lets the ball pass.
  virtual const Stroke* stroke() const { return nullptr; }
  /// Who goes for the struck ball. The batting side's device tells it; on the other one its choice takes the place.
  virtual void agreeOn(Kova::Core::FieldingSystem::CatchCalculationsOutputs& /*choice*/) {}
  virtual void agreeOn(Kova::Core::FieldingSystem::FieldingCalculationsOutputs& /*choice*/) {}
  /// The ball is dead here. What both score for it; null until both are done with it.
  virtual std::shared_ptr<Kova::Core::Common::BallChar> agreedBall(
      const std::shared_ptr<Kova::Core::Common::BallChar>& own) {
    return own;
  }

  // The end.
  virtual void tellForfeit() {}
  /// Ends the session, and opens the menu. `result` is 1 for a win, -1 for a defeat, and 0 where it does not count.
  virtual void leave(int result, std::string_view reason);
  /// Told of every change of scenes.
  virtual void sceneOpens(std::string_view /*scene*/) {}
};

/// With whom the match is played. Always somebody who answers, if only for nobody.
Peer& peer();
