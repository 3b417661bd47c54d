#pragma once

#include <functional>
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
  void update() override;
  void bind(const char* toggle, bool& to);
  void add(const char* toggle, std::function<bool()> isOn, std::function<void(bool)> change);
  void stepAside();
  void openScene(std::string_view name);

  struct Switch {
    engine::ui::Toggle& shown;
    std::function<bool()> isOn;
  };
  std::vector<Switch> switches;
};
