#include "match/score/over_management.hpp"

#include <fmt/format.h>
#include <numeric>

#include "ballplay/batting/batsman_input_processor.hpp"
#include "ballplay/batting/batting_control_ui_handler.hpp"
#include "ballplay/batting/shot_system_lib.hpp"
#include "core/debugging/my_debug.hpp"
#include "core/debugging/testing_manager.hpp"
#include "match/in_play.hpp"
#include "match/match.hpp"
#include "match/rules/weather_manager.hpp"
#include "match/score/ball_char.hpp"

ENGINE_COMPONENT(OverManagement)

std::array<engine::Ref<OverManagement>, 4> OverManagement::instances;

OverManagement::OverManagement() {
  for (std::size_t i = 0; i < instances.size(); ++i)
    if (object.name == fmt::format("OverManagerForInning{}", i + 1)) instances[i] = this;
}

void OverManagement::reset() {
  MyDebug::_log("OverManagement: reset()");
  static_cast<InningsTally&>(*this) = {};
  overs.clear();
  fowDeliveries.clear();
  currentOver = nullptr;
  lastBall = nullptr;
  openOver();
}

void OverManagement::openOver() {
  auto next = std::make_shared<Over>();
  next->previousOver = currentOver;
  next->overNo = currentOver ? currentOver->overNo + 1 : 1;
  currentOver = next;
  overs.push_back(std::move(next));
  currentOver->SetPowerPlayType();
}

std::shared_ptr<OverManagement::BallChar> OverManagement::getNewBall() const {
  auto ball = std::make_shared<BallChar>();
  // Looks only at this over: a no-ball never completes one, so that no free hit begins an over.
  const auto previous = currentOver->previousBall();
  ball->isFreeHit = previous && previous->isNoBall && !isTestMatch();
  return ball;
}

void OverManagement::UpdateBall(const std::shared_ptr<BallChar>& bc, bool isSimulation) {
  if (Match::mmd->isMP()) MyDebug::ModuleLog(ModLog::mp1v1, "MP Ball updated");
  MyDebug::_log("UPDATE BALL", totalRuns);
  totalRuns += bc->getScore();
  lastBall = bc;
  bc->scoreTillThisDelivery = totalRuns;
  bc->scoreOnThisBall = bc->getScore();
  currentOver->addBall(bc);

  ++TotalBallsBowled;
  Singles += bc->isSingle();
  Doubles += bc->isDouble();
  Triples += bc->isTripple();
  TriplesAndMore += bc->isTrippleAndMore();
  countDirection(*bc);
  Sixes += bc->isSix();
  sixesInRow = bc->isSix() ? sixesInRow + 1 : 0;
  Fours += bc->isFour();
  SpecialShotsUsed += bc->isSpecialShot;
  if (bc->isWicket) fowDeliveries.push_back(bc);
  wicketsInRow = bc->isWicket ? wicketsInRow + 1 : 0;
  countControls();

  if (!isSimulation && WeatherManager::instance) WeatherManager::instance->BallUpdate();
  if (currentOver->isCompleted()) openOver();
}

/// A diagonal swipe counts as up or down.
void OverManagement::countDirection(const BallChar& bc) {
  const auto& library = Kova::Core::BattingSystem::ShotSystemLib::instance;
  if (bc.selectedShotName.empty() || !library) return;
  const auto* shot = library->GetShotFromName(bc.selectedShotName);
  if (!shot) return;
  const engine::vec3 swipe = engine::unit(shot->shotSwipeDirection);
  if (swipe.y > 0.5f)
    ++Up_Shots;
  else if (swipe.y < -0.5f)
    ++Down_Shots;
  else if (swipe.x >= 0.5f)
    ++Right_Shots;
  else if (swipe.x <= -0.5f)
    ++Left_Shots;
}

/// Counts what the batsman's controls report of this delivery, and takes the reports back.
void OverManagement::countControls() {
  if (const auto& input = BatsmanInputProcessor::bip) {
    NOB_strafeingWasUsed += input->strafeUsedInThisBall;
    input->strafeUsedInThisBall = false;
  }
  if (const auto& controls = BattingControlUIHandler::instance) {
    NOB_usedForPowerBar += controls->sliderUsed;
    controls->sliderUsed = false;
    const int step = static_cast<int>(controls->powerType);
    ++(step < 3 ? countForDefensiveShots : step < 6 ? countForGroundShots : countForLoftedShots);
  }
}

std::string OverManagement::oversStatusString() const {
  return fmt::format("{}.{}", totalOvers(), currentOver->getCountableDeliveries());
}

int OverManagement::getAllFours() const {
  return std::accumulate(overs.begin(), overs.end(), 0,
                         [](int total, auto& over) { return total + over->getFoursBoundaries(); });
}
int OverManagement::getAllSixes() const {
  return std::accumulate(overs.begin(), overs.end(), 0,
                         [](int total, auto& over) { return total + over->getSixesBoundaries(); });
}
int OverManagement::reAssimilateTotalRuns() const {
  return std::accumulate(overs.begin(), overs.end(), 0, [](int total, auto& over) { return total + over->getScore(); });
}
