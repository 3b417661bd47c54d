#pragma once

#include "engine/single.hpp"

/// Creates the core's services when the game starts, in the order in which they need each other: settings and
/// addresses, configuration, clock, packs, profile and sign-in, analytics, dialog, toast and loading overlay.
class CoreServices : public engine::Single<CoreServices> {
 private:
  void wake() override;
  void update() override;
  bool tellRefusal();

  /// True once the player has been told that the disk refuses to save.
  bool isRefusalTold_ = false;
};
