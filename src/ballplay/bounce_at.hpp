#pragma once

#include "engine/component.hpp"

/// The marker on the pitch where the next ball will bounce.
class BounceAt : public engine::Component {
 public:
  static engine::Ref<BounceAt> bt;

  bool isAnimating = false;

  void showPointer();
  void hidePointer();
  void startAnimating();
  void stopAnimating();

 private:
  void wake() override;
};
