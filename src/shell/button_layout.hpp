#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/json.hpp"
#include "engine/ordered_map.hpp"
#include "engine/ui/widget.hpp"

/// The buttons of the main screen, which also the configuration and the analytics know by name.
enum class MenuButtonsName {
  None,
  WTC,
  CustomTour,
  ZCL,
  KovaCareer,
  LiveEvent,
  TestMatch,
  Quick,
  Tournament,
  Bags,
  PVP,
  Auction,
  KovaJourney,
  Multiplayer1vs1,
  GreedyNative,
};
std::string_view nameOf(MenuButtonsName button);
/// `None` for a name that is none.
MenuButtonsName menuButtonNamed(std::string_view name);

/// Where a button of the main screen stands: in slot `i`, in its half `si` or in the whole of it.
struct ButtonData {
  static constexpr int kWhole = -1, kHalves = 2;

  int i = 0;
  int si = kWhole;
  bool active = true;
  FIELDS(i, si, active)

  bool isWhole() const { return si == kWhole; }
  bool isHalf() const { return si >= 0 && si < kHalves; }
};

/// By the name of the button, in the order in which they take their places.
using ButtonLayout = engine::OrderedMap<std::string, ButtonData>;

/// The places for the buttons of the main screen. Each slot begins with its two halves.
class ButtonSlots {
 public:
  explicit ButtonSlots(std::vector<engine::ui::Widget*> slots) : slots_(std::move(slots)) {}

  /// As they are without any button.
  void clear();
  /// False, and nothing changed, where there is no such place.
  bool place(engine::ui::Widget& button, const ButtonData& where);

 private:
  std::vector<engine::ui::Widget*> slots_;
};
