#pragma once

#include "engine/component.hpp"

/// Brings up all that lives for the whole run, in the order in which they need each other: settings and addresses,
/// configuration, clock, packs, profile and sign-in, analytics, dialog, toast and loading overlay. Stands in the first
/// scene, and outlives it.
class CoreServices : public engine::Component {
 public:
  static engine::Ref<CoreServices> instance;

  /// For scenes that are opened alone, by tests and tools.
  static void ensure();

 private:
  void wake() override;
};
