#include "match/leg_umpire.hpp"

#include "core/user_preferences.hpp"
#include "engine/animation/animator.hpp"
#include "fielding/player.hpp"
#include "match/innings.hpp"
#include "match/match.hpp"
#include "match/over_management.hpp"
#include "match/player_data.hpp"
#include "match/std_positions.hpp"
#include "match/team.hpp"
#include "match/umpire_kit.hpp"
#include "presentation/cam_manager.hpp"
#include "teams/player_info.hpp"

ENGINE_COMPONENT(LegUmpire)

engine::Ref<LegUmpire> LegUmpire::legUmp;

void LegUmpire::wake() {
  legUmp = this;
  leg_Animator = object.getBelow<engine::Animator>();
  leg_Animator->object.hide();
}

void LegUmpire::start() { object.component<UmpireKit>().wear(UmpireKit::End::squareLeg); }

void LegUmpire::UpdateLegUmpirePosition() {
  if (!UserPreferences::p->IsRecordingActive()) return;
  const Player* const striker = Match::mmd->currentInnings->battingTeam->currentBatsman;
  if (!striker) return;
  const bool rightHanded = striker->data->info->isRightHanded;
  const StdPositions& places = *StdPositions::s;
  const engine::Object& place = rightHanded ? places.umpPos_RightHandBatman : places.umpPos_LeftHandBatman;
  object.setPosition(place.position());
  object.setLocalRotation(place.localPose().rotation);

  engine::Object& camera = CamManager::cm->legUmpCam;
  camera.setPosition(rightHanded ? engine::vec3(15.725f, 1.593f, 9.5f) : engine::vec3(-15.725f, 1.593f, 9.071f));
  camera.setLocalRotation(engine::euler({0, rightHanded ? 78 : -99, 0}));
}

void LegUmpire::moveUmpireOutOfStadium() {
  if (UserPreferences::p->IsRecordingActive()) object.setPosition({1000, 1000, 1000});
}

void LegUmpire::ChangeUmpireTextureOnOverComplete() {
  if (!UserPreferences::p->IsRecordingActive()) return;
  const bool odd = Match::mmd->currentInnings->overManager->currentOver->overNo % 2 != 0;
  object.component<UmpireKit>().wear(odd ? UmpireKit::End::squareLeg : UmpireKit::End::bowlers);
}
