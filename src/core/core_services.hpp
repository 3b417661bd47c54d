#pragma once

#include "engine/single.hpp"

/// Brings up the core's part of `GameServices`, in the order in which they need each other: settings and addresses,
/// configuration, clock, packs, profile and sign-in, analytics, dialog, toast and loading overlay.
class CoreServices : public engine::Single<CoreServices> {
 private:
  void wake() override;
  void update() override;
  bool tellRefusal();

  /// The player knows that the disk refuses what he would keep.
  bool isRefusalTold_ = false;
};
