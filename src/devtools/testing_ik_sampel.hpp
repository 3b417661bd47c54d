#pragma once

#include "fielding/model_ik.hpp"

/// Moves the hands of a model to targets that the scene file places below it. The current clip says how strongly.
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
