#pragma once

#include "engine/animation/animator.hpp"

class Player;

/// Pulls a model's hand or foot to a target, as firmly as the weights say. Does nothing without a target.
struct TwoBoneIKConstraint {
  engine::Joint end;
  engine::Ref<engine::Object> target;
  float weight = 0;
  float targetPositionWeight = 0;
  float targetRotationWeight = 0;

  void apply(engine::Animator& animator) const;
};

/// Holds a batsman's hands to the grips marked on his bat while one of his clips asks for it. Most clips keep both
/// hands on the bat without this.
class IKForBatTapping : public engine::Component {
 public:
  TwoBoneIKConstraint twoBoneIKConstraintRightyBatsmanRightHand{engine::Joint::handR};
  TwoBoneIKConstraint twoBoneIKConstraintRightyBatsmanLeftHand{engine::Joint::handL};
  TwoBoneIKConstraint twoBoneIKConstraintLeftBatsmanRightHand{engine::Joint::handR};
  TwoBoneIKConstraint twoBoneIKConstraintLeftBatsmanLefthand{engine::Joint::handL};
  bool updateShot = false;

  // Called by clips.
  void UpdateWeightsForShots();
  void ResetIKWeight();
  void ResetIKWeight(std::string_view playerRole);

 private:
  void start() override;
  void lateUpdate() override;
  void _UpdateWeightsForShots();

  engine::Ref<engine::Animator> anim;
};

/// Holds a model's feet to marks on the ground, with the weights that its clip gives.
class IKForLegs : public engine::Component {
 public:
  TwoBoneIKConstraint twoBoneIK_RightLeg{engine::Joint::footR};
  TwoBoneIKConstraint twoBoneIK_LeftLeg{engine::Joint::footL};

 private:
  void start() override;
  void lateUpdate() override;

  engine::Ref<engine::Animator> _anim;
};
