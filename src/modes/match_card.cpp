#include "modes/match_card.hpp"

#include "engine/at.hpp"

#include <array>

ENGINE_COMPONENT(MatchCard)

namespace {

struct Look {
  const char* status;
  const char* style;
  bool isOpen;
  bool isDim;
};
// clang-format off
// One row for each `MatchCard::State`, in that order.
constexpr std::array<Look, 6> kLooks{{
    {"LOCKED", "stateLocked", false, true},
    {"PLAY",   "stateOpen",   true,  false},
    {"RESUME", "stateOpen",   true,  false},
    {"WON",    "stateWon",    false, false},
    {"TIE",    "stateTied",   false, false},
    {"LOST",   "stateLost",   false, false},
}};
// clang-format on

}  // namespace

std::string flagOf(std::string_view side) { return "Flags/" + std::string(side); }

void MatchCard::showMatch(std::string_view name, std::string_view yours, std::string_view theirs, State state,
                          std::string_view status) {
  title.text = name;
  yourFlag.sprite = flagOf(yours);
  theirFlag.sprite = flagOf(theirs);
  yourName.text = yours;
  theirName.text = theirs;
  trophy.hide();
  show(state, status);
}

void MatchCard::showTrophy(std::string_view picture, State state, std::string_view status) {
  title.text.clear();
  sides.hide();
  trophy.sprite = std::string(picture);
  trophy.grey = state == State::Tied || state == State::Lost;
  show(state, status);
  if (state == State::Lost) trophy.opacity = 0.4f;
  button.touchable = false;
}

void MatchCard::show(State state, std::string_view status) {
  const Look& look = engine::at(kLooks, state);
  statusText.text = status.empty() ? std::string_view(look.status) : status;
  statusText.setStyle(look.style);
  button.selected = button.touchable = look.isOpen;
  button.interactable = !look.isDim;
  for (engine::ui::Widget* part : {&sides, static_cast<engine::ui::Widget*>(&trophy)})
    part->opacity = look.isDim ? 0.4f : 1;
}
