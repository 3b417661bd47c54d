#include "presentation/cameras/cam_manager.hpp"

#include "core/debugging/my_debug.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/input.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "engine/window.hpp"
#include "hud/pause_menu.hpp"
#include "match/umpires/umpire_decision_pops.hpp"
#include "presentation/cameras/ball_cameras.hpp"
#include "presentation/cameras/record_manager.hpp"

using engine::Camera;

// Wakes first in the scene: others ask it at the start which camera is shown.
ENGINE_COMPONENT(CamManager, order(-50))
ENGINE_COMPONENT(BeginningCamera, order(-50))
ENGINE_COMPONENT(BlackScreen)
ENGINE_COMPONENT(CamViewportAdjustToAspect)
ENGINE_COMPONENT(CameraSwitcher)

void CamManager::wake() {
  transitionScreen = engine::currentScene().root().find("transitionScreen");
  if (transitionScreen) transitionScreen->hide();
  currentMainCamera = gamePlayCam.component<Camera>();
  gamePlayCam.show();
}

/// During a replay, and while the match is being left, the gameplay camera stands where the replay's camera does, so
/// that play goes on from that view.
void CamManager::update() {
  if (!RecordManager::Instance->isPlaying && !(PauseMenu::pm && PauseMenu::pm->gameIsExitingToMenu)) return;
  gamePlayCam.place(replayCam.position(), replayCam.rotation());
  currentMainCamera->fieldOfView = 45;
  switchToCamera(gamePlayCam);
}

bool CamManager::showsPlay() const { return isGpCamActivated && currentMainCamera == gamePlayCam.get<Camera>(); }

void CamManager::activateCutSceneCam(engine::Object* camera) {
  engine::cutPicture();
  currentMainCamera->object.hide();
  if (camera) camera->show();
  cutSceneCam = camera;
  isCsCamActivated = true;
  isGpCamActivated = false;
}

void CamManager::deactivateCutSceneCam(engine::Object* camera) {
  engine::holdPictureUntilCut(5.5 * engine::time::kFrame);  // another cutscene may follow
  currentMainCamera->object.show();
  currentMainCamera->setEnabled(true);
  if (camera != cutSceneCam) MyDebug::_log("Another cutscene camera is shown than the one that is switched off");
  if (camera && camera->isActive() && (camera == &umpireCam || camera == &legUmpCam)) {
    camera->hide();
    UmpireDecisionPops::instance->hideAllAnimations();  // or "NOT OUT" lies over the score
  }
  if (cutSceneCam) cutSceneCam->hide();
  isCsCamActivated = false;
  isGpCamActivated = true;
}

void CamManager::activateReplayCam(engine::Object& camera) {
  camera.show();
  currentMainCamera->object.hide();
  isGpCamActivated = false;
}

void CamManager::deactivateReplayCam(engine::Object& camera) {
  camera.hide();
  currentMainCamera->object.show();
  isGpCamActivated = true;
}

void CamManager::switchToCamera(engine::Object& next) {
  Camera* camera = next.get<Camera>();
  if (!camera || camera == currentMainCamera) return;
  currentMainCamera->object.hide();
  next.show();
  if (auto* mover = next.get<CamMover>()) mover->setBeginingCamParameters(*currentMainCamera);
  currentMainCamera = camera;
}

void CamManager::DeactivateAllCameras() {
  if (isGpCamActivated) currentMainCamera->object.hide();
  if (isCsCamActivated && cutSceneCam) cutSceneCam->hide();
}

void CamManager::ActivateAllCameras() {
  if (isGpCamActivated) currentMainCamera->object.show();
  if (isCsCamActivated && cutSceneCam) cutSceneCam->show();
}

void BlackScreen::wake() { object.hide(); }

void CamViewportAdjustToAspect::wake() { cam = object.get<Camera>(); }

void CamViewportAdjustToAspect::start() {
  if (!CompleteCoverageCamera || !cam) return;
  aspectRatio = CompleteCoverageCamera->aspect();
  const float t = (aspectRatio - aspectRatio2) / (aspectRatio1 - aspectRatio2);
  cam->viewport = {0, 0.1f * (1 - t), 1, 0.8f + 0.2f * t};
}

void CameraSwitcher::update() {
  for (const engine::Touch& touch : engine::input::touches()) {
    if (touch.phase != engine::TouchPhase::ended || cameraList.empty()) continue;
    const auto at = [this]() -> engine::Object& { return *cameraList[static_cast<std::size_t>(activeIndex)]; };
    at().hide();
    activeIndex = (activeIndex + 1) % static_cast<int>(cameraList.size());
    at().show();
  }
}
