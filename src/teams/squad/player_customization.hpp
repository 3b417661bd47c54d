#pragma once

#include <functional>

#include "engine/global.hpp"
#include "engine/object.hpp"

/// Hosts the squad editor on the way into a match. There is no editor yet: each squad is confirmed as it stands.
class PlayerCustomization {
 public:
  using Action = std::function<void()>;

  static inline engine::Global<PlayerCustomization> pc;
  /// Goes with this stand-in.
  static constexpr bool isBuilt = false;

  /// `action` launches the match of a mode that sees to that itself.
  void Show(bool calledFromTournamentMode, bool calledFromCustomTour, Action action = {});
  /// Back from the settings of such a match.
  void ShowAgain();
  void OnNext();

 private:
  bool calledFromTournamentMode = false;
  bool calledFromCustomTour = false;
  Action loadGameAction;
  /// The mode's screen, which stays below those that follow.
  engine::Ref<engine::Object> openedFrom;
};
