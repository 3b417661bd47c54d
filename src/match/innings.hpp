#pragma once

#include <memory>
#include <string_view>

#include "engine/maths.hpp"
#include "engine/ref.hpp"

class OverManagement;
class Team;
namespace Kova::Core::Common {
struct BallChar;
}

/// The ball cycle: each delivery goes through these, from the pause before it to the umpire's ruling.
///
/// The number after the underscore of a state's name is its value; names are what is logged, saved and sent.
struct InningStates {
  enum State : signed char {
    none = -1,
    beginState,               // between balls
    bowlerWaiting,            // the delivery is being chosen
    bowlerRuning,             // the run-up
    ballDelivered,            // on its way to the batsman
    batsmanReactionComplete,  // never entered
    ballHitTravelling,        // hit, in the field
    ballReturningBack,        // thrown back in
    ballCaught,               // never entered
    Umpire,                   // dead; the umpire rules
    Replay,                   // never entered
  };

  /// "beginState_0"; empty for another number.
  static std::string_view getStateFromHash(int number);
  static int getHashFromState(std::string_view name);
};

/// One innings, and the state machine that carries every delivery through its cycle.
class Innings : public engine::Target {
 public:
  using State = InningStates::State;

  /// The innings most recently started.
  static engine::Ref<Innings> instance;

  Innings(std::shared_ptr<Team> battingTeam, std::shared_ptr<Team> bowlingTeam, int inningIndex);

  std::shared_ptr<Team> battingTeam;
  std::shared_ptr<Team> bowlingTeam;
  bool isComplete = false;
  bool isStarted = false;
  bool declaredInnings = false;
  /// 0 to 3
  int inningIndex = -1;
  // Deliveries since the last celebration of each kind.
  int ballCount = 0;
  int ballCountForFour = 0;
  int ballCountForSix = 0;
  /// Deliveries that must pass before the next wicket celebration.
  int wicketCelebrationCount = 0;
  /// Until the walk-in of both sides has been shown.
  bool inningsJustStarted = false;
  engine::Ref<OverManagement> overManager;
  int wicketsFallen = 0;
  /// A ball of this innings has ended at the gameplay camera.
  bool ballEndedAtGameplayCam = false;
  /// The batsmen change ends when the next over opens.
  bool switchPlayer = false;
  /// That side is not played by the local user.
  bool isAIBatting = false;
  bool isAIBowling = false;
  // In this pause between balls, which is prepared anew after each cutscene.
  bool sessionOverChecked = false;
  bool bowlingSideChosen = false;
  /// The next begin state simulates.
  bool testSimulate = false;
  /// The bowling controls were shown in this waiting state.
  bool executedStartBowling = false;
  /// Seconds waited before a computer's delivery under joystick control.
  float controlTimer = 0;

  State inningStates() const { return state_; }
  /// Without the checks of `ChangeState`; runs what entering the state brings.
  void setInningStates(State state);
  bool isFirstInnings() const { return inningIndex == 0; }
  /// It has been started in this scene, anew or from a save.
  bool isResume() const { return state_ != InningStates::none; }
  /// From the run-up until it is scored.
  bool isBallInPlay() const { return state_ > InningStates::bowlerWaiting; }

  void reInitialiseInning(std::shared_ptr<Team> batting, std::shared_ptr<Team> bowling, int index);
  void startInnings(bool resume);
  /// Index and target after `previousInning`.
  void setUpInning(const Innings& previousInning);
  /// One frame.
  void UpdateInning();

  /// The one place where the state changes. The state in force is not entered again.
  void ChangeState(State state, std::string_view calledFrom);

  // Called by those who see the event.
  void changeState_beginState_bowlerWaiting();
  void changeState_bowlerWaiting_bowlerRunning();
  void changeState_bowlerRunning_ballDelivered();
  void changeState_fromTo_ballHittedTravelling();
  void changeState_BallHittedTravelling_ballReturningBack();
  void changeState_BallHittedTravelling_Umpire();
  void changeState_ballDelivered_BeginState(std::string_view comingfrom);
  void changeState_Umpire_BeginState();
  /// Leaves out the ruling: the ball is not scored.
  void changeState_BallHittedTravelling_To(State state);

  /// True while the user's side may end its innings of a Test early: its openers have faced a ball, and it would not
  /// lose the match at once.
  bool mayDeclare() const;
  /// Ends the innings once the ball in play is dead.
  void declare();

  void swapBatsmanRunnerSides();
  void resetUIForDeclare();
  void assignPositions();
  void moveToPositionsInstantly();

  /// The second over of a longer innings begins: the lines of the first are due.
  bool hasEndedFirstOver() const;
  bool IsFirstBallOfBowler() const;
  bool IsFirstBallOfBatsman() const;

  /// The places of batsmen who are out become free.
  void releaseOutBatsmen();
  /// The next one takes the place of a batsman who is out. One place at most is filled.
  void sendInNextBatsman();
  /// Unless the over has a bowler already.
  void giveOverToNextBowler();

  /// Ends, batsmen and bowler as the next ball needs them, where nobody walks.
  void takeGuard();
  /// Scores a ball that is over, for both sides.
  void score(const std::shared_ptr<Kova::Core::Common::BallChar>& ball, bool isSimulation);
  /// Plays `overs` overs, or on to the end of the day or the innings, without animation.
  void Simulate(int overs);

  /// Queues a captain's reaction when the last ball deserves one.
  bool HandleCaptainReactionCS();
  bool AddCaptainReactionCS(int reaction);

 private:
  // What entering a state brings.
  void enterBeginState();
  void enterBowlerWaiting();
  void enterBowlerRuning();
  void enterBallDelivered();
  void enterUmpire();

  // One frame of a state.
  void Update_beginState();
  void Update_bowlerWaiting();
  void leaveBowlerWaiting();
  void Update_bowlerRunning();
  void endBallThatLiesStill();
  void Update_ballInPlay();
  void Update_Umpire();

  // Between two balls. Those that answer do so with true when a cutscene comes first.
  void simulateAsAsked();
  void openInnings();
  void queueOpeningChoice(bool realtime);
  void prepareNextBall();
  void changeEnds();
  bool queueSessionBreak();
  bool queueAfterWicket(bool realtime);
  bool chooseBowlerAndField(bool realtime);
  bool newBatsmanMayWalkIn(bool realtime) const;
  void handOver();
  void forgetWhatWasShown();
  void queueStats();
  bool queueStatsBeforeDelivery();
  void queueRealtimeStats();
  bool isNewOver() const;
  bool lastBallWasNoWicket() const;
  void chooseOpeningField();
  void setField(int arrangement);

  State state_ = InningStates::none;
  // Where the delivered ball was a frame ago, and for how many seconds it has not moved.
  engine::vec3 ballWas_{0};
  float stillFor_ = 0;
};

/// An innings is played, and this far with its ball.
inline bool isIn(InningStates::State state) { return Innings::instance && Innings::instance->inningStates() == state; }
