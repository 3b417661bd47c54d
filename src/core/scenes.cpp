#include "core/scenes.hpp"

#include <algorithm>
#include <array>
#include <string>

#include "engine/files.hpp"

namespace scenes {

namespace {

// clang-format off
constexpr std::array kNeeds{
    //    scene    sound            loading picture    frees                                        brings
    Needs{menu,    Sound::menuTune, "",                dressedPlayers | grounds,                    cricketersMeshes | grounds},
    Needs{lobby,   Sound::menuTune, "",                dressedPlayers | grounds,                    cricketersMeshes | grounds},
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

bool exists(std::string_view scene) {
  return !engine::files::resourcePath("scenes/" + std::string(scene) + ".xml").empty();
}

}  // namespace scenes
