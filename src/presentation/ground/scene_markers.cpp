#include "presentation/ground/scene_markers.hpp"

ENGINE_COMPONENT(CamRegion)
ENGINE_COMPONENT(RotationWrap)
ENGINE_COMPONENT(RunnerCamVisibility)
ENGINE_COMPONENT(StadiumManager)
ENGINE_COMPONENT(PlayerUtility)
ENGINE_COMPONENT(TextMeshNormals)
ENGINE_COMPONENT(UICulling)
ENGINE_COMPONENT(WayPoint)
ENGINE_COMPONENT(PlayerPositionTemp)
ENGINE_COMPONENT(DOFEffect)
ENGINE_COMPONENT(tempObjectAssignment)
