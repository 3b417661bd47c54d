#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "core/control_type.hpp"
#include "engine/single.hpp"
#include "match/fake_data.hpp"
#include "match/game_mode.hpp"
#include "match/match_end.hpp"
#include "match/rewarded_video_powers.hpp"
#include "presentation/ground/stadium_info.hpp"

class FieldArrangement;
class Innings;
class Team;

/// The record of the match in play. A mode's menu fills it before the game scene loads; it outlives scenes, and what
/// the next set-up does not overwrite keeps its value.
class Match : public engine::Single<Match> {
 public:
  static inline engine::Ref<Match>& mmd = instance;
  /// For scenes that are opened alone, by tests and tools: makes the record, and the keeper of its saves.
  static void ensure();

  // Whose overs follow the power play of a T20, and whose that of a one-day match.
  static constexpr std::array T20PowerPlayModes{GameModes::ZCL, GameModes::T20};
  static constexpr std::array OdiPowerPlayModes{GameModes::OneDay, GameModes::Quick, GameModes::KovaJourney,
                                                GameModes::KovaCareer};

  // Set by the menu.
  std::shared_ptr<Team> yourTeam;
  std::shared_ptr<Team> opponentTeam;
  std::shared_ptr<GameMode> gameMode;
  /// As in `Difficulty`.
  std::string difficulty;
  /// Overs of an innings; in a Test, of a day. Rain lowers it.
  int noOfOvers = 0;
  int overLimitPerBowler = 0;
  int followOnRuns = 0;
  std::string matchUniqueKey;
  StadiumInfo SelectedStadiumInMatch;
  PitchType stadiumPitchCondition;
  MatchTime stadiumMatchCondition;
  MatchTime::TimeIndex TimeOfMatch = MatchTime::TimeIndex::Morning;
  /// Percent.
  float weatherProbability = 25;
  bool isPVPMatch = false;
  /// The computer plays both sides.
  bool isWatched = false;

  // The course of the match.
  /// Every ball draws its random numbers from this and its own number, whether the match was resumed or not.
  std::uint64_t seed = 0;
  bool tossWon = true;
  bool userBatsFirst = true;
  Kova::Core::Common::ControlType currentControl = Kova::Core::Common::ControlType::NONE;
  RewardedVideoPowers powers;
  /// Runs the batting side must reach; in a Test, the other side's total plus one.
  int target = 0;
  /// Of the pretended innings of a chase, as `fakeData`.
  int wicketsLost = 0;
  simulation::FakeData fakeData;
  /// Slot 4 stays empty.
  std::array<std::shared_ptr<Innings>, 5> allInnings;
  std::shared_ptr<Innings> currentInnings;
  /// Of a match that is over.
  MatchResult result;
  /// A captain's reaction was shown in this over.
  bool HasCaptainReactionsShownOnce = false;

  // The field.
  engine::Ref<FieldArrangement> manualFieldArrangement;
  /// As in `FieldingType`.
  std::string selectedFieldingType = "preset";
  int currentFeildArrangement = 0;

  // Rain.
  int reducedOverDLS = 0;
  /// Percent that the side batting first had.
  float team1_DLS_Resources = 0;

  // Autoplay.
  bool tillDayEnd = false;
  int countableBallsToSimulate = 1;
  int oversToSimulate = 1;
  bool testSimulate = false;

  // The live commentary.
  engine::Ref<engine::Object> englishPrefab;
  engine::Ref<engine::Object> hindiPrefab;

  /// A realtime match.
  bool isMP() const;
  /// A realtime match has shown its end, or the opponent forfeited.
  bool IsMatchEndedMP() const;
  GameModes GetCurrentGameMode() const;
  bool HasSwipeControl() const;
  bool HasJoyStickControl() const;
  bool HasHybridOrAdvanceControl() const;
  static bool StadiumLightsOn();
  /// "white", or in a Test "red", and "pink" from dusk on.
  static std::string_view ballColour();

  const std::shared_ptr<Innings>& firstInnings() const { return allInnings[0]; }
  const std::shared_ptr<Innings>& secondInnings() const { return allInnings[1]; }
  const std::shared_ptr<Innings>& thirdInnings() const { return allInnings[2]; }
  const std::shared_ptr<Innings>& fourthInnings() const { return allInnings[3]; }
  std::shared_ptr<Team> getFirstBattingTeam() const { return userBatsFirst ? yourTeam : opponentTeam; }
  std::shared_ptr<Team> getSecondBattingTeam() const { return userBatsFirst ? opponentTeam : yourTeam; }

  /// The runs that decide the match: where a target was set or revised, they are what it asked to beat.
  struct Runs {
    int yours, theirs;
  };
  Runs decidingRuns() const;
  /// Rain has made it another than the first innings set.
  bool wasTargetRevised() const;
  /// That the batting side still has to make. A level's target counts runs from before its first ball.
  int runsNeeded() const;

  enum class BallStage { pauseBefore, delivery };
  /// Draws from here on depend on the match's seed, the ball and its stage alone.
  void seedNextBall(BallStage stage) const;
  /// Deliveries of all innings, and one for each innings begun.
  int ballsBowled() const;

  /// Takes a copy of a mode's rules, for the choices of this match alone.
  GameMode& takeRules(const std::shared_ptr<GameMode>& mode);
  /// Sets up a new match of this kind and length by the mode's rules. The length may be one that the mode does not
  /// list. Sides, stadium and weather are left to the caller. Returns false where the mode has no matches of this kind,
  /// or no match can be so long.
  bool chooseRules(const std::shared_ptr<GameMode>& mode, Mode kind, int overs, std::string_view difficultyText);

  /// How long it lasts, and with it how much each may bowl, and in which order.
  void takeLength(int overs);

  /// The scheme that the player has chosen, or that the mode prescribes.
  void takeControls();
  void firstload();
  void forgetInnings();
  void resetBeforeStartingMatch();
  /// Makes the innings of the match's kind, none of them started.
  void buildInnings();
  /// Builds or resumes the innings and starts the first one to play.
  void startMatch();
  /// One frame of the running match.
  void UpdateMatch();

  /// Makes the commentary of the language in force.
  void SetCommentery();
  /// Applies a changed language.
  void CommentrySwictchable();

 private:
  void resumeInnings();
  void wake() override;
  void start() override;
};

/// Of the match that is set up or played.
inline GameMode& rules() { return *Match::mmd->gameMode; }
