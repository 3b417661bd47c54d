#pragma once

#include "engine/component.hpp"

/// Shows how early or late the last stroke was played.
class TimingMarker : public engine::Component {
 public:
  static engine::Ref<TimingMarker> tm;

  void beginState();
  void bowlerRunningState();
  void UmpireState();

 private:
  void wake() override;
  void start() override;
  void update() override;
};
