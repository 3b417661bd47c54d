#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ballplay/ai_bowler.hpp"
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

/// The computer in the place of a person: says what his device would say, when he would. The cricket of his side the
/// user's device plays by itself, but for his bowling.
///
/// It has one thing on its mind at a time. Once the user's device has gone on, the bot does so too.
class MPPlayerBot final : public MPPlayerBase {
 public:
  explicit MPPlayerBot(const MPBotProfile& profile);
  ~MPPlayerBot() override;

  /// Is heard in the next physics step in which the user is there.
  void RpcSendData(std::string_view text, MpState tag) override;

  /// By the user's last realtime results.
  static const Difficulty& GetBotDifficultyLevel();
  /// Among the first five.
  static int CountWins(const std::vector<std::string>& entries);
  /// 1 for a win of the user, -1 otherwise: his next bot plays accordingly.
  static void UpdateMatchHistory(int matchResult);

  // What the user's device has come to.
  void answer(const CutScene& scene);
  /// The user will bowl.
  void confirmDelivery();
  void endBall();
  /// The plan of the bowler whose over begins.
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
  /// Ends what it did before.
  void turnTo(Routine thing);
  /// So many seconds.
  static engine::Wait think(float least, float most);

  Routine answerScreen(const ScreenBase& screen);
  Routine chooseTeam(const MPTeamSelection& screen);

  // Between two balls.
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
  /// Lives through all scenes.
  engine::Ref<engine::Object> object_;
  engine::RoutineHandle thing_;
  // Seen last: the lobby's screen, and whether the bowling controls wait for this bot's side.
  const ScreenBase* currentScreen = nullptr;
  bool mayBowl = false;
  /// For which it has chosen a bowler.
  const Over* overOfBowler = nullptr;
};

}  // namespace Kova::Multiplayer
