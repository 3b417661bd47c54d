#include "app/start_screen.hpp"

#include <algorithm>
#include <functional>

#include "core/user_preferences.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"
#include "match/team.hpp"
#include "modes/tour/custom_tour_manager.hpp"
#include "modes/tour/custom_tour_ui.hpp"
#include "presentation/sound/sfx_manager.hpp"
#include "shell/game_services.hpp"
#include "shell/load_game_menu.hpp"
#include "shell/settings.hpp"
#include "teams/all_team_data.hpp"

namespace preferences = engine::preferences;
using engine::ui::Button;
using Kova::Core::Common::ControlType;

namespace app {

ENGINE_COMPONENT(StartScreen, action(&StartScreen::nextSide), action(&StartScreen::nextOpponent),
                 action(&StartScreen::play), action(&StartScreen::watch), action(&StartScreen::leave),
                 action(&StartScreen::switchSound), action(&StartScreen::switchCommentary))

namespace {

/// A day of a Test; no other match has so many.
constexpr int kTestOvers = 15;
// In the order of the buttons.
constexpr int kOvers[] = {2, 5, 10, 20, 50, kTestOvers};
constexpr const char* kTimes[] = {"DAY", "AFTERNOON", "EVENING", "DUSK", "NIGHT"};
constexpr ControlType kControls[] = {ControlType::CLASSIC_HYBRID, ControlType::JOYSTICK_PRO};
constexpr const char* kDifficulties[] = {"EASY", "MEDIUM", "HARD"};

/// Lets one button of a row stand for the value in force; a press chooses another one.
template <class Value, class Choices>
void offer(engine::Component& owner, std::vector<Button*>& row, const Choices& choices, Value& value) {
  for (std::size_t i = 0; i < row.size() && i < std::size(choices); ++i) {
    row[i]->selected = value == choices[i];
    row[i]->pressed.join(owner, [&row, &choices, &value, i] {
      value = choices[i];
      for (std::size_t k = 0; k < row.size(); ++k) row[k]->selected = k == i;
    });
  }
}

bool playsTests(const std::string& code) { return AllTeamData::atd->getTestTeamFromShortName(code, true) != nullptr; }

}  // namespace

void StartScreen::wake() {
  GameServices::ensure();
  recallLastChoice();
  choice.controls = UserPreferences::p->GetControlsInUse();
  if (choice.controls == ControlType::CLASSIC) choice.controls = ControlType::CLASSIC_HYBRID;
  offer(*this, overs, kOvers, choice.overs);
  offer(*this, times, kTimes, choice.time);
  offer(*this, controls, kControls, choice.controls);
  offer(*this, difficulties, kDifficulties, choice.difficulty);
  Button::anyPressed.join(*this, [this](Button& button) {
    if (button.isBelow(object)) SFXManager::instance->PlayButtonSFX();
  });
  show();
  showSound();
}

/// What is not on offer any more is forgotten.
void StartScreen::recallLastChoice() {
  const auto recall = [](auto& value, const auto& stored, const auto& choices) {
    if (std::find(std::begin(choices), std::end(choices), stored) != std::end(choices)) value = stored;
  };
  const std::string side = preferences::getText("startSide"), against = preferences::getText("startAgainst");
  const auto& sides = AllTeamData::odiModeTeamsName;
  if (side != against && std::ranges::count(sides, side) && std::ranges::count(sides, against)) {
    choice.side = side;
    choice.against = against;
  }
  recall(choice.overs, preferences::getInt("startOvers"), kOvers);
  recall(choice.time, preferences::getText("startTime"), kTimes);
  recall(choice.difficulty, preferences::getText("startDifficulty"), kDifficulties);
}

void StartScreen::leave() { LoadGameMenu::instance->BacktoModeScreen(); }

void StartScreen::show() {
  const auto put = [](const std::string& code, engine::ui::Image& flag, engine::ui::Text& name) {
    const auto team = AllTeamData::atd->getTeamFromShortName(code);
    if (!team) return;
    flag.sprite = team->flag;
    name.text = engine::text::upper(team->fullName);
  };
  put(choice.side, sideFlag, sideName);
  put(choice.against, againstFlag, againstName);
  overs.back()->interactable = playsTests(choice.side) && playsTests(choice.against);
}

std::string StartScreen::stepFrom(const std::string& code, int step, const std::string& without) const {
  const auto& names = AllTeamData::odiModeTeamsName;
  const int count = static_cast<int>(names.size());
  const auto found = std::find(names.begin(), names.end(), code);
  int at = found == names.end() ? 0 : static_cast<int>(found - names.begin());
  const auto mayPlay = [&](const std::string& name) {
    return name != without && (choice.overs != kTestOvers || playsTests(name));
  };
  do at = (at + step + count) % count;
  while (!mayPlay(names[static_cast<std::size_t>(at)]));
  return names[static_cast<std::size_t>(at)];
}

void StartScreen::nextSide(int step) {
  choice.side = stepFrom(choice.side, step, choice.against);
  show();
}
void StartScreen::nextOpponent(int step) {
  choice.against = stepFrom(choice.against, step, choice.side);
  show();
}

void StartScreen::switchSound() {
  Settings::setSound(!UserPreferences::p->IsSoundActive());
  showSound();
}
void StartScreen::switchCommentary() {
  Settings::setCommentary(!UserPreferences::p->IsEnglishActive());
  showSound();
}
void StartScreen::showSound() {
  soundButton.selected = UserPreferences::p->IsSoundActive();
  commentaryButton.text = UserPreferences::p->IsEnglishActive() ? "English commentary" : "Hindi commentary";
  commentaryButton.interactable = soundButton.selected;
}

void StartScreen::play() { begin(false); }
void StartScreen::watch() { begin(true); }

/// Only the sides count here: its series choose the rest.
void StartScreen::beginTour() {
  LoadGameMenu& menu = *LoadGameMenu::instance;
  menu.yourTeamIndex = menu.getTeamIndex(choice.side);
  menu.opponentTeamIndex = menu.getTeamIndex(choice.against);
  menu.ShowScreen(menu.customTourScreen);
  CustomTourUI::instance->loadSeriesSettings();
}

void StartScreen::begin(bool watching) {
  if (CustomTourManager::ctm->isUserPlayingCustomTour) return beginTour();
  preferences::set("startSide", choice.side);
  preferences::set("startAgainst", choice.against);
  preferences::set("startOvers", choice.overs);
  preferences::set("startTime", choice.time);
  preferences::set("startDifficulty", choice.difficulty);
  choice.mode = choice.overs == kTestOvers ? "test" : "match";
  choice.watch = watching;
  startOrResumeMatch(choice);
}

}  // namespace app
