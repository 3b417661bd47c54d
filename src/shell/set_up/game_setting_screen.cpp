#include "shell/set_up/game_setting_screen.hpp"

#include <algorithm>

#include "engine/at.hpp"
#include "match/match.hpp"
#include "match/played_mode.hpp"
#include "shell/menu/load_game_menu.hpp"
#include "shell/widgets/horizontal_buttons_layout.hpp"

ENGINE_COMPONENT(GameSettingScreen, action(&GameSettingScreen::OnClickBack), action(&GameSettingScreen::OnClickNext))

namespace {

using Labels = std::vector<std::string>;

const Labels rainDefaulText{"0%", "25%", "50%", "75%", "100%"};

std::optional<SeriesChoices> series() { return PlayedMode::ofMatch().seriesChoices(); }

}  // namespace

GameSettingScreen::Row& GameSettingScreen::row(std::string_view name) const { return anchor(name).component<Row>(); }

template <class Choices>
void GameSettingScreen::offer(std::string_view name, const Choices& choices, void (GameSettingScreen::*select)(int)) {
  row(name).setLayout(choices, std::bind_front(select, this));
}

void GameSettingScreen::generateView(Action Back, Action Next) {
  back = std::move(Back);
  next = std::move(Next);

  oversTitle.text = rules().mode == Mode::TEST ? "OVERS PER DAY" : "SELECT OVERS";
  offer("overs", rules().allowedOvers, &GameSettingScreen::SelectOversFunction);
  row("overs").ButtonClick(rules().defaultOverIndex);

  const auto& difficulties = LoadGameMenu::diffModes;
  offer("difficulty", Labels(difficulties.begin(), difficulties.end()), &GameSettingScreen::SelectDifficultyFunction);
  const auto usual = std::ranges::find(difficulties, rules().difficultyD.text);
  row("difficulty").ButtonClick(usual == difficulties.end() ? 0 : static_cast<int>(usual - difficulties.begin()));

  const auto& modes = rules().allowedModes;
  offer("gameMode", modes.size() == 2 ? Labels{"BATTING", "FULL MATCH"} : Labels{std::string(nameOf(modes.at(0)))},
        &GameSettingScreen::SelectGameModeFunction);
  row("gameMode").ButtonClick(rules().defaultModeIndex);

  if (const auto choices = series(); choices && choices->takeMatches) {
    lastTitle.text = "NO OF MATCHES";
    rainNote.hide();
    offer("rain", choices->allowedMatches, &GameSettingScreen::SelectMatchesFunction);
    row("rain").ButtonClick(choices->defaultMatchIndex);
  } else {
    lastTitle.text = "RAIN CHANCES";
    offer("rain", rainDefaulText, &GameSettingScreen::SelectedRainChances);
    UpdateRainButtons();
  }
}

void GameSettingScreen::SelectOversFunction(int index) {
  if (const auto choices = series())
    choices->oversInMatch = engine::at(rules().allowedOvers, index);
  else
    LoadGameMenu::instance->takeOvers(index);
}

void GameSettingScreen::SelectDifficultyFunction(int index) {
  if (const auto choices = series())
    choices->difficulty = engine::at(LoadGameMenu::diffModes, index);
  else
    LoadGameMenu::diffMode_ = index;
}

void GameSettingScreen::SelectGameModeFunction(int index) {
  const auto choices = series();
  if (choices && !choices->mode) return;
  LoadGameMenu::gameMode_ = index;
  UpdateRainButtons();
  if (choices) *choices->mode = engine::at(rules().allowedModes, index);
}

void GameSettingScreen::SelectedRainChances(int index) {
  Match::mmd->weatherProbability = 25.0f * static_cast<float>(index);
}

void GameSettingScreen::SelectMatchesFunction(int index) {
  if (const auto choices = series()) choices->takeMatches(engine::at(choices->allowedMatches, index));
}

void GameSettingScreen::UpdateRainButtons() {
  rainButtonsView.setShown(rules().enableDls);
  const bool isOpen = LoadGameMenu::gameMode_ == 1 && rules().mayRain();
  isOpen ? row("rain").enableItemSelection() : row("rain").disableItemSelection();
  rainNote.text = rules().mode == Mode::TEST ? "not in a Test" : "only in a full match";
  rainNote.setShown(!isOpen);
}

void GameSettingScreen::OnClickBack() {
  if (const Action given = back) return given();
  LoadGameMenu::instance->backToCustomizationScreen();
}

void GameSettingScreen::OnClickNext() {
  if (const Action given = next) return given();
  LoadGameMenu::instance->ShowGameSettingScreen();
}
