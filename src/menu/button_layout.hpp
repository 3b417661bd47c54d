#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/json.hpp"
#include "engine/ordered_map.hpp"
#include "engine/ui/widget.hpp"

/// The buttons of the main screen. The configuration and the analytics use these names, too.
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
/// The button with this name; `None` where there is none.
MenuButtonsName menuButtonNamed(std::string_view name);

/// The place of a button on the main screen: slot `i`, and its half `si` or the whole slot.
struct ButtonData {
  static constexpr int kWhole = -1, kHalves = 2;

  int i = 0;
  int si = kWhole;
  bool active = true;
  FIELDS(i, si, active)

  bool isWhole() const { return si == kWhole; }
  bool isHalf() const { return si >= 0 && si < kHalves; }
};

/// Places by name of the button. The buttons are placed in this order.
using ButtonLayout = engine::OrderedMap<std::string, ButtonData>;

/// The slots for the buttons of the main screen. The first two children of each slot are its halves.
class ButtonSlots {
 public:
  explicit ButtonSlots(std::vector<engine::ui::Widget*> slots) : slots_(std::move(slots)) {}

  /// Resets all slots to how they look without buttons.
  void clear();
  /// Puts a button into its place. Returns false, and changes nothing, where there is no such place.
  bool place(engine::ui::Widget& button, const ButtonData& where);

 private:
  std::vector<engine::ui::Widget*> slots_;
};
