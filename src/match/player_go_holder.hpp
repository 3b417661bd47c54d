#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/forward.hpp"
#include "engine/component.hpp"
#include "engine/single.hpp"

class Card;

/// Owns the models of the 22 cricketers on the field. It makes them when the game scene opens, assigns the players of
/// both sides to them, and can change all of them at once.
class PlayerGOholder : public engine::Single<PlayerGOholder> {
 public:
  using Players = std::vector<engine::Ref<Player>>;

  static inline engine::Ref<PlayerGOholder>& pp = instance;
  /// The place far outside the ground where unused cricketers wait.
  static constexpr engine::vec3 instantiatingPos{-1030, 0, -1430};
  // The names of the templates for the detailed and for the light cricketer.
  static constexpr std::string_view player_HighEndDevices = "player";
  static constexpr std::string_view player_LowEndDevices = "player_light";

  engine::Object& parentYour = *new engine::Object("yourPlayers", &object);
  engine::Object& parentOppo = *new engine::Object("oppPlayers", &object);
  // Eleven models for each side. Model k stands for player k of the side's roster.
  Players yourPlayers;
  Players oppPlayers;

  void generateModels();
  /// Dresses both sides and names captains and bowlers. Needs an open `TextureFromText`.
  void generatePlayers();
  void setBowlingOrder(Team& oppTeam, Team& yourTeam);
  /// Gives each bowler the field that his side has chosen for him in a realtime match.
  void setMP_PlayersFieldArrangements();

  /// Finds a cricketer by the key of his profile, in the user's side first. Null where neither side has him.
  Player* getPlayer(std::string_view playerKey) const;
  static Player* getPlayer(std::string_view playerKey, const Players& players);
  Player* GetCaptianYourForToss() const;
  Player* GetCaptianOppForToss() const;
  /// A name for a component of a model that is the same in every run, so that saved matches can refer to it: "12" for
  /// the `Player` itself, "12_3" for the third of the other components on its object.
  static std::string identityOf(const engine::Component& ofModel);
  bool checkIfPlayersStillRunning() const;

  // These act on all 22 cricketers.
  void StoptheCoroutines();
  void resetPlayerPositions();
  void resetPlayerMachines();
  void ResetPlayerOnUnload();
  void setAnimatorSpeed1();
  void hideDemoBallInHand();
  void DisableNaLook();
  void DisableLookAnimators();
  void AssignObjectToFollow();
  void DisableAnimator();
  void HandlePlayerComponent();
  void HandlePlayerGameObjectVisibility(bool showAll);
  void resetAnimator();
  void EmptyFieldOfPlayers();

  // These do nothing: the level of detail depends on the distance, and the models end with their scene.
  void setModelLODFromQualitySettings(float /*LODDistance*/) {}
  void DestroyOnSceneLoad(bool /*showPlayers*/) {}

 private:
  void wake() override { generateModels(); }
  void bind(Team& team, Players& players, int firstNumber);
};
