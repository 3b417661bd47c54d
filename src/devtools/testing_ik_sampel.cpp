#include "devtools/testing_ik_sampel.hpp"

ENGINE_COMPONENT(TestingIKSampel)

void TestingIKSampel::start() {
  leftHand.target = object.find("leftHandTarget");
  rightHand.target = object.find("rightHandTarget");
  rightHandBat.target = object.find("rightHandBatTarget");
  rightHandLofted.target = object.find("rightHandLoftedTarget");
}

void TestingIKSampel::lateUpdate() {
  auto* const animator = object.get<engine::Animator>();
  if (!on || !animator) return;
  rightHand.targetPositionWeight = animator->getFloat("TBIKRightHandTW");
  leftHand.targetPositionWeight = animator->getFloat("TBIKLeftHandTW");
  rightHandBat.targetPositionWeight = animator->getFloat("TBIKRightHandTWBat");
  rightHandLofted.targetPositionWeight = animator->getFloat("TBIK_RH_LS_TW");
  rightHand.targetRotationWeight = animator->getFloat("TBIKRightHandTR");
  leftHand.targetRotationWeight = animator->getFloat("TBIKLeftHandTR");
  rightHandBat.targetRotationWeight = animator->getFloat("TBIK_RH_LS_TR ");  // with a blank, as in the clips
  for (auto* constraint : {&leftHand, &rightHand, &rightHandBat, &rightHandLofted}) {
    constraint->weight = animator->getFloat("IKWeight");
    constraint->apply(*animator);
  }
}
