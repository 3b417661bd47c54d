#pragma once

#include "engine/single.hpp"

/// Draws the path of a reviewed ball, on past the pad to the stumps. The drawing pauses where the ball pitched and
/// where it struck, and the panel tells what the third umpire finds there.
class ReviewTrack : public engine::Single<ReviewTrack> {
 public:
  /// Empties the ground and begins to draw.
  void begin();
  /// Draws one frame. Does nothing before `begin`.
  void draw();
  /// Hides the path and brings everybody back.
  void end();

  /// True once the third umpire has found everything out.
  bool isComplete() const { return found == Found::wickets; }

 private:
  void wake() override;

  enum class Found { nothing, pitching, impact, wickets };

  void findBounce();
  void lengthen();
  void find();
  void pause();
  void showPlayers(bool shown) const;

  engine::MeshRenderer& rendererOf(std::string_view name) const;
  engine::MeshRenderer& flown = rendererOf("flown");
  engine::MeshRenderer& foreseen = rendererOf("foreseen");  // the path from the pad on
  engine::Object& head = anchor("trackedBall");
  engine::Object& pitchingMarker = anchor("pitchingMarker");
  engine::Object& impactPosMarker = anchor("impactPosMarker");

  bool running = false;
  bool paused = false;
  float timer = 0;  // seconds since the pause began
  int sample = 0;
  Found found = Found::nothing;
  engine::vec3 tip{0};
  engine::vec3 bounce{0};  // the lowest point of the path as it is worked out
};
