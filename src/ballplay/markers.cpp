#include "ballplay/markers.hpp"

ENGINE_COMPONENT(PullBounceBosition)
ENGINE_COMPONENT(HookBouncePosition)
ENGINE_COMPONENT(BatGo)
ENGINE_COMPONENT(ShotUI)
ENGINE_COMPONENT(BatHandler)
ENGINE_COMPONENT(KinematicBall)
ENGINE_COMPONENT(HitBallWithAnimation)
ENGINE_COMPONENT(BattingTriggerTesting)
ENGINE_COMPONENT(JoystickControlUIHandler)
ENGINE_COMPONENT(JoystickProControl)
