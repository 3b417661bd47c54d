#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/forward.hpp"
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
namespace Kova::Core::FieldingSystem {
struct CatchCalculationsOutputs;
struct FieldingCalculationsOutputs;
}  // namespace Kova::Core::FieldingSystem

/// The other device of a realtime match: what the match tells it and asks of it, in the order of a ball. Both devices
/// play the whole match, and this keeps them alike.
///
/// This class itself stands for nobody: what is told goes nowhere, every answer lets the match go on, and the computer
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

  /// From now on the match is played with `other`, or with nobody if that is null.
  static void meet(Peer* other);

  // Who the other player is.
  virtual bool isThere() const { return false; }
  /// True for a bot: it says what a person's device would, but this device plays its strokes and fields for it.
  virtual bool isBot() const { return false; }
  /// How well a bot bats, as in `Difficulty`. The match's own difficulty is the user's.
  virtual std::string_view botLevel() const { return {}; }
  /// True for friends, who play by appointment and for no coins.
  virtual bool isFriend() const { return false; }
  /// True while both devices are in the session.
  virtual bool isOnline() const { return true; }
  virtual bool hasForfeited() const { return false; }
  /// This device's number: 0 or 1. The other device has the other number.
  virtual int number() const { return 0; }
  struct Person {
    std::string name;
    engine::ui::Sprite picture;
  };
  virtual Person person(int /*number*/) const { return {}; }
  /// The delay between the devices in milliseconds, as text.
  virtual std::string ping() const { return "0"; }

  // Random numbers that both devices draw alike.
  /// The seed from which the draws of every ball follow.
  virtual std::uint64_t matchSeed();
  /// The generator for what each device works out for itself and must find the same; `own` if nobody is there.
  virtual engine::Random& draws(engine::Random& own) { return own; }

  // Between two balls.
  /// Both devices wait for each other at the start of a cutscene and at its end. If there is a choice in it, the device
  /// that ends the cutscene has made it.
  virtual void tellCutScene(const CutScene& /*scene*/, CutSceneStatus /*status*/) {}
  /// Called when one of the two devices has come further in the cutscene that plays: shows who is waited for.
  virtual void cutSceneMovedOn() {}
  /// What one device says of the toss, about its own side. Player 1 throws the coin, and the winner chooses.
  struct Toss {
    std::optional<bool> hasWon, batsFirst;
  };
  virtual void tellToss(const Toss& /*ours*/) {}
  virtual Toss toss() const { return {}; }
  // `limitTime` gives the user so many seconds for a choice; if he has not made it by then, `whenOver` does.
  // `limitStep` limits a part of that time; 0 seconds stand for all that is left.
  virtual void limitTime(float /*seconds*/, std::function<void()> /*whenOver*/) {}
  virtual void limitStep(float /*seconds*/, std::function<void()> /*whenOver*/) {}
  virtual void endTimeLimit() {}

  // In the course of a ball.
  /// Called when the captain begins to look at the field, for which play stops, and when he is done and the field
  /// stands as he wants it. For a bot's side this device calls it.
  virtual void tellField(bool /*isBeingSet*/) {}
  /// What the bowler has chosen so far, which the other bowling screen shows. Only that screen reads the text.
  enum class BowlersStep { delivery, swing, place, speed };
  virtual void tellBowlersStep(BowlersStep /*step*/, const std::string& /*text*/) {}
  virtual void SendBowlerSide(bool /*left*/) {}
  virtual void SendNextBallInfo(const Kova::Core::BowlingSystem::BallDeliveryOutcome& /*delivery*/) {}
  /// The delivery that the other side has chosen; null until it is known.
  virtual const Kova::Core::BowlingSystem::BallDeliveryOutcome* delivery() const { return nullptr; }
  /// True once both devices know the bowler and what he will bowl.
  virtual bool mayRunUp() const { return true; }
  /// The batsman steps aside at this moment.
  virtual void SendStaffing(bool /*left*/) {}
  /// What the batsman does between the wickets at this moment.
  enum class Running { run, runFast, cancelRun, dive };
  virtual void SendRun(Running /*action*/) {}
  /// The ball breaks the batsman's wicket at this moment.
  virtual void SendFakeBowledData() {}
  /// The batsman's stroke, and again when more is known: first the choice, where bat and ball may miss each other, then
  /// where the ball goes, or that it has struck his body.
  virtual void SendShotData(const Stroke& /*stroke*/) {}
  /// The other side's stroke at this ball; null until it is known. One without a shot lets the ball pass.
  virtual const Stroke* stroke() const { return nullptr; }
  // Settle who goes for the struck ball. The batting side's device sends `choice`; on the other device `choice` is
  // replaced by what was sent.
  virtual void agreeOn(Kova::Core::FieldingSystem::CatchCalculationsOutputs& /*choice*/) {}
  virtual void agreeOn(Kova::Core::FieldingSystem::FieldingCalculationsOutputs& /*choice*/) {}
  /// Called when the ball is dead on this device. Returns the ball that both devices score; null until both are done
  /// with it.
  virtual std::shared_ptr<Kova::Core::Common::BallChar> agreedBall(
      const std::shared_ptr<Kova::Core::Common::BallChar>& own) {
    return own;
  }

  // The end of the match.
  virtual void tellForfeit() {}
  /// Ends the session, and opens the menu. `result` is 1 for a win, -1 for a defeat, and 0 where it does not count.
  virtual void leave(int result, std::string_view reason);
  /// Called at every change of scenes.
  virtual void sceneOpens(std::string_view /*scene*/) {}
};

/// The other device of this match. It always answers: if nobody is there, as described at `Peer`.
Peer& peer();
