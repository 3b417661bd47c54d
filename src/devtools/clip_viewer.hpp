#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.hpp"
#include "engine/ui/lists.hpp"

/// Shows any animation and any facial expression from any side. It has a list of clips, a slider for the time, slow
/// motion, and a camera that the finger moves around the man.
class ClipViewer : public engine::Component {
 public:
  /// The first clip. A second word names a facial expression, as in "stand joy"; then the camera starts close to the
  /// face.
  static std::string first;

  void togglePlaying();
  void toggleSlow();
  void toggleNear();
  void setTime(float share);

 private:
  void start() override;
  void update() override;
  void showClip(const std::string& name);
  void showFace(const std::string& name);
  void lookFrom(engine::vec2 turned);

  Text& title = widget<Text>("title");
  Text& clock = widget<Text>("clock");
  engine::ui::Slider& time = widget<engine::ui::Slider>("time");
  Scroll& list = widget<Scroll>("clips");
  Widget& view = widget<Widget>("view");
  Button& play = widget<Button>("play");
  Button& slow = widget<Button>("slow");
  Button& near = widget<Button>("near");
  std::vector<Button*> faces = widgets<Button>("faces");

  engine::Ref<engine::Object> man;
  engine::Ref<engine::Animator> animator;
  engine::Ref<engine::Object> eye;
  std::string shown, face = "calm";
  float length = 1, share = 0;
  engine::vec2 angles{35, 8};  // the camera's angles, around the man and up, in degrees
};
