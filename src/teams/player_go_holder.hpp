#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/component.hpp"

class Card;
class Player;
class Team;

/// Owner of the 22 cricketers on the field: makes them when the game scene wakes, binds both sides to them, and does
/// things to all of them at once.
class PlayerGOholder : public engine::Component {
 public:
  using Players = std::vector<engine::Ref<Player>>;

  static engine::Ref<PlayerGOholder> pp;
  /// Far outside the ground: where unused cricketers wait.
  static constexpr engine::vec3 instantiatingPos{-1030, 0, -1430};

  // Eleven each; number k plays for number k of the side's roster.
  Players yourPlayers;
  Players oppPlayers;

  void generateModels();
  /// Dresses both sides and names captains and bowlers. Needs an open `TextureFromText`.
  void generatePlayers();
  void setBowlingOrder(Team& oppTeam, Team& yourTeam);

  /// By the profile's key, the user's side first; null where nobody has it.
  Player* getPlayer(std::string_view playerKey) const;
  static Player* getPlayer(std::string_view playerKey, const Players& players);
  Player* GetCaptianYourForToss() const;
  Player* GetCaptianOppForToss() const;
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

 private:
  void wake() override;
  void destroyed() override;
  void bind(Team& team, Players& players, const std::vector<std::shared_ptr<Card>>& cards);
  void setMP_PlayersFieldArrangements();
};
