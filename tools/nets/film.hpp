#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/control_type.hpp"
#include "engine/animation/animator.hpp"
#include "engine/component.hpp"
#include "engine/window.hpp"

namespace nets {

/// A frame of one of the matches, and a man in it by his number among all figures.
struct Moment {
  int match = 0, frame = 0;
  std::size_t man = 0;
  std::string words;  // "match 2, 0.3 overs, 12.40 s"
};

/// Calls `look` in each frame, whoever runs it.
struct EachFrame : engine::Component {
  std::function<void()> look;

 private:
  void lateUpdate() override { look(); }
};

using Kova::Core::Common::ControlType;
/// Plays so many overs of each match, and calls `look` with each frame.
void playMatches(ControlType controls, int matches, int overs, const std::function<void(const Moment&)>& look);
/// The same with a user at the bat. He hits each ball in another direction, well timed or not.
void batInMatches(ControlType controls, int matches, int overs, const std::function<void(const Moment&)>& look);

/// Everybody in the scene who has joints.
std::vector<const engine::Animator*> figures();

/// Takes pictures of the worst moments while the same matches are played once more. Only the first `kMost` moments
/// that are wanted get any.
class Film {
 public:
  static constexpr std::size_t kMost = 9;
  struct Options {
    int before = 9, after = 9, every = 3;  // frames round the moment
    float fieldOfView = 26;                // degrees, from a distance of six metres
    std::vector<float> sides{90};          // where the camera stands, in degrees: 0 before the man, 90 on his right
  };
  Film(std::string folder, Options options);

  void want(Moment moment, std::string name);
  void take(const Moment& now);
  /// Takes one picture of a man. Its file is called `name`, its side and a number.
  void takeOne(const engine::Animator& man, const std::string& name, int number);

 private:
  struct Scene {
    Moment moment;
    std::string name;
  };
  std::vector<Scene> scenes_;
  std::string folder_;
  Options options_;
  engine::Window window_;
  bool isOpen_ = false;
};

}  // namespace nets
