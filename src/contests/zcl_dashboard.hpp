#pragma once

#include "engine/object.hpp"

/// The contests' screens. There are none yet.
class ZCLDashboard {
 public:
  static inline ZCLDashboard* instance = nullptr;

  engine::Ref<engine::Object> CampaignScreen;

  void EnableCampaignScreen() {}
};
