#pragma once

#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// The first screen of a developer's game: what bends the matches to come, and the tools that are scenes of their own.
class DevTools : public engine::Component {
 public:
  void openClips();
  void openLineUp();
  void openGallery();
  // What of the contests nothing else leads to.
  void openAccessCode();
  void openLeaders();
  void openInvitations();
  /// They stay over the matches to come.
  void openCheats();
  void openButtons();
  void openCards();
  /// The game itself, with what is switched on here.
  void openGame();
  void leave();

 private:
  void start() override;
  void bind(const char* toggle, bool& to);
  void stepAside();
  void openScene(std::string_view name);

  struct Switch {
    engine::ui::Toggle& shown;
    bool& value;
  };
  std::vector<Switch> switches;
};
