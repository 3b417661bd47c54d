#pragma once

#include <array>
#include <string>
#include <string_view>

#include "auction/room/suited_man.hpp"
#include "engine/component.hpp"

namespace VazAuction {

/// The table of a franchise with its five people. The first one, in the middle, has the paddle.
class AnimationPosAndRotFix : public engine::Component {
 public:
  Pickups paddle;

  /// They take their seats, and begin to pass the time. `number` tells the tables apart.
  void seat(const std::string& code, int number);
  /// The one in the middle raises the paddle; when he has it in his hand says who lets him.
  void bid() { members[0]->setBool("Bid", true); }
  /// "Win" or "Loose": one of them shows what all of them feel. Gives his chair.
  const engine::Object& ShowWinOrLoss(std::string_view type);

 private:
  engine::Routine MakeBidForAnim();
  engine::Routine gestures();

  std::array<engine::Animator*, 5> members{};
};

}  // namespace VazAuction
