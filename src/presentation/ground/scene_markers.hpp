#pragma once

#include "engine/component.hpp"
#include "engine/single.hpp"

// Components without a task of their own. They mark an object of a scene as being of a kind, so that it can be found by
// that.

class CamRegion : public engine::Component {};
class RotationWrap : public engine::Component {};
class RunnerCamVisibility : public engine::Component {};
class StadiumManager : public engine::Component {};
class PlayerUtility : public engine::Component {};
class TextMeshNormals : public engine::Component {};
class UICulling : public engine::Component {};
class WayPoint : public engine::Component {};
class PlayerPositionTemp : public engine::Component {};
class DOFEffect : public engine::Component {};

/// Two objects that a screen may remember here.
class tempObjectAssignment : public engine::Single<tempObjectAssignment> {
 public:
  engine::Ref<engine::Object> temp, lastSelect;
};
