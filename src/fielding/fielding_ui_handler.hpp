#pragma once

#include "engine/component.hpp"
#include "fielding/fielding_types.hpp"

class Player;

/// The prompt of a user who fields by hand: a marker runs over a bar, and where he stops it decides catch or throw.
class FieldingUIHandler : public engine::Component {
 public:
  static engine::Ref<FieldingUIHandler> instance;

  engine::Ref<Player> selectedFielder;

  void OnFielderSelection(bool isCatch, Player& selectedPlayer,
                          Kova::Core::FieldingSystem::FieldingAnimationType fieldingType,
                          Kova::Core::FieldingSystem::ReachEarlyThrowType reachEarlyThrowType);
  void OnClickWK_Bowler(bool isKeeperEnd);
  void OnClickCatch();
  void UpdateManualFieldingListnerAsPerMode();
  void HideAll();
  /// Without effect: a prompt stays until the next one.
  static void HideUIInstantly() {}

 private:
  void start() override;
};
