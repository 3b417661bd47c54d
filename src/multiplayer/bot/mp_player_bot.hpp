#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ballplay/bowling/ai_bowler.hpp"
#include "engine/object.hpp"
#include "engine/routine.hpp"
#include "multiplayer/mp_player_base.hpp"

class CutScene;
enum class CutSceneStatus : int;
struct Difficulty;
struct Over;

namespace Kova::Multiplayer {

class MPTeamSelection;
class ScreenBase;
struct MPBotProfile;

/// A bot in the place of an opponent. It sends the messages that the opponent's device would send, at a human pace. The
/// cricket itself is played by the user's device; only the bowling is decided here.
///
/// It does one thing at a time. When the user's device goes on, so does the bot.
class MPPlayerBot final : public MPPlayerBase {
 public:
  explicit MPPlayerBot(const MPBotProfile& profile);
  ~MPPlayerBot() override;

  /// Sends a message in the bot's name. It is delivered in the next physics step in which the user is online and no
  /// scene loads.
  void RpcSendData(std::string_view text, MpState tag) override { said_.push_back({std::string(text), tag}); }

  /// The strength of the bot, by the results of the user's last realtime matches.
  static const Difficulty& GetBotDifficultyLevel();
  /// Counts the wins among the first five results.
  static int CountWins(const std::vector<std::string>& entries);
  /// Adds a result to those that decide the next bot's strength: 1 for a win of the user, -1 for a defeat.
  static void UpdateMatchHistory(int matchResult);

  // Called when the user's device has reached these points of the match.
  void answer(const CutScene& scene);
  /// Accepts the delivery that the user has chosen, a moment later.
  void confirmDelivery();
  void endBall();
  /// Chooses the bot's tactics for the bowler of a new over.
  void UpdateBowlingAI();

 private:
  using Routine = engine::Routine;

  struct Steps;
  struct Message {
    std::string text;
    MpState about;
  };

  void step();
  static int number();
  void say(CutSceneStatus status, std::string_view cutScene);
  /// Starts a new action and stops the one before.
  void turnTo(Routine thing);
  /// Waits for a random time between these two, in seconds.
  static engine::Wait think(float least, float most);

  Routine answerScreen(const ScreenBase& screen);
  Routine chooseTeam(const MPTeamSelection& screen);

  // Answers to the cutscenes between two balls.
  Routine watch(std::string scene, float longest);
  Routine toss();
  Routine choosePlayers();
  void chooseBatsmen();
  void chooseBowler();

  static bool isToBowl();
  Routine chooseDelivery();
  Routine placeMarker(engine::vec3 bounce);
  Routine confirm();

  std::vector<int> preferedTeam;
  Core::BowlingSystem::AI BowlingAI;

  std::vector<Message> said_;
  /// Kept across scenes; runs the bot's routines.
  engine::Ref<engine::Object> object_;
  engine::RoutineHandle thing_;
  // State in the last step: the lobby's screen, and whether the bot may choose a delivery.
  const ScreenBase* currentScreen = nullptr;
  bool mayBowl = false;
  /// The last over for which the bot has chosen a bowler.
  const Over* overOfBowler = nullptr;
};

}  // namespace Kova::Multiplayer
