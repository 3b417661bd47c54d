#pragma once

#include "fielding/model_ik.hpp"

/// Draws the hands of a model to targets that a scene file has set below it, by the weights of the clip that plays.
class TestingIKSampel : public engine::Component {
 public:
  bool on = true;
  TwoBoneIKConstraint leftHand{engine::Joint::handL};
  TwoBoneIKConstraint rightHand{engine::Joint::handR};
  TwoBoneIKConstraint rightHandBat{engine::Joint::handR};
  TwoBoneIKConstraint rightHandLofted{engine::Joint::handR};

 private:
  void start() override;
  void lateUpdate() override;
};
