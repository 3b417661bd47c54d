#include "core/scenes.hpp"

#include <algorithm>
#include <array>

namespace scenes {

namespace {

// clang-format off
constexpr std::array kNeeds{
    //    scene    sound            loading picture    frees                                        brings
    Needs{menu,    Sound::menuTune, "",                dressedPlayers | grounds,                    cricketersMeshes | grounds},
    Needs{match,   Sound::crowd,    "",                dressedPlayers | auctionRoom,                none},
    Needs{auction, Sound::ofItsOwn, "loading/auction", dressedPlayers | cricketersMeshes | grounds, none},
};
// clang-format on

}  // namespace

const Needs& needsOf(std::string_view scene) {
  static constexpr Needs nothing{};
  const auto row = std::ranges::find(kNeeds, scene, &Needs::scene);
  return row == kNeeds.end() ? nothing : *row;
}

}  // namespace scenes
