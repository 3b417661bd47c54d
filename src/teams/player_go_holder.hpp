#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"

class Card;
class Player;
class Team;

/// Owner of the 22 cricketers on the field: makes them when the game scene wakes, binds both sides to them, and does
/// things to all of them at once.
class PlayerGOholder : public engine::Single<PlayerGOholder> {
 public:
  using Players = std::vector<engine::Ref<Player>>;

  static inline engine::Ref<PlayerGOholder>& pp = instance;
  /// Far outside the ground: where unused cricketers wait.
  static constexpr engine::vec3 instantiatingPos{-1030, 0, -1430};
  // The templates of the detailed and of the light cricketer.
  static constexpr std::string_view player_HighEndDevices = "player";
  static constexpr std::string_view player_LowEndDevices = "player_light";

  engine::Object& parentYour = *new engine::Object("yourPlayers", &object);
  engine::Object& parentOppo = *new engine::Object("oppPlayers", &object);
  // Eleven each; number k plays for number k of the side's roster.
  Players yourPlayers;
  Players oppPlayers;

  void generateModels();
  /// Dresses both sides and names captains and bowlers. Needs an open `TextureFromText`.
  void generatePlayers();
  void setBowlingOrder(Team& oppTeam, Team& yourTeam);
  /// In a realtime match each bowler gets the field that his side has chosen for him.
  void setMP_PlayersFieldArrangements();

  /// By the profile's key, the user's side first; null where nobody has it.
  Player* getPlayer(std::string_view playerKey) const;
  static Player* getPlayer(std::string_view playerKey, const Players& players);
  Player* GetCaptianYourForToss() const;
  Player* GetCaptianOppForToss() const;
  /// The same in every run: "12" for the cricketer himself, as in a saved match, and "12_3" for the third of the other
  /// components on his object.
  static std::string identityOf(const engine::Component& ofModel);
  bool checkIfPlayersStillRunning() const;

  // All 22.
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

  // Without effect: detail follows the distance by itself, and the models go with their scene.
  void setModelLODFromQualitySettings(float /*LODDistance*/) {}
  void DestroyOnSceneLoad(bool /*showPlayers*/) {}

 private:
  void wake() override;
  void destroyed() override;
  void bind(Team& team, Players& players);
};
