#include "fielding/apply_motion.hpp"

#include "engine/object.hpp"
#include "presentation/cameras/record_manager.hpp"

// A replay shows the model where it was, with the ball in its hand.
void ApplyMotion::lateUpdate() {
  if (!RecordManager::Instance || !RecordManager::Instance->isPlaying) object.setLocalPose({});
}

ENGINE_COMPONENT(ApplyMotion)
