#include "modes/tour/custom_tour_series_settings.hpp"

#include <algorithm>

#include "core/game_utility.hpp"
#include "economy/economy_manager.hpp"
#include "engine/at.hpp"
#include "modes/tour/custom_tour_manager.hpp"
#include "modes/tour/custom_tour_ui.hpp"
#include "shell/widgets/horizontal_buttons_layout.hpp"
#include "teams/all_team_data.hpp"
#include "teams/team.hpp"

ENGINE_COMPONENT(CustomTourSeriesSettings, ACTIONS(explainTickets))

namespace {

constexpr std::size_t kTest = 2;

bool playsTests(const std::string& side) {
  return std::ranges::any_of(AllTeamData::atd->testModeTeams,
                             [&](const auto& team) { return team && team->displayName == side; });
}

}  // namespace

void CustomTourSeriesSettings::wake() {
  for (std::size_t i = 0; i < kFormats; ++i)
    toggles.at(i)->changed.join(*this, [this, i](bool isOn) {
      GameUtility::playButtonSound();
      switchFormat(i, isOn);
    });
}

HorizontalButtonsLayout& CustomTourSeriesSettings::layoutOf(std::size_t format) const {
  return *layouts.at(format)->get<HorizontalButtonsLayout>();
}

void CustomTourSeriesSettings::generateView() {
  const bool hasTests = playsTests(tours().customTour.yourTeam) && playsTests(tours().customTour.oppTeam);
  for (std::size_t i = 0; i < kFormats; ++i) {
    const CustomSeriesConfig& config = tours().defaultCustomSeriesConfig.at(i);
    const bool isOffered = i != kTest || hasTests;
    toggles[i]->setShown(isOffered);
    toggles[i]->setOn(isOffered, engine::ui::Tell::nobody);
    layouts[i]->setShown(isOffered);
    choices[i] = {.index = isOffered ? 0 : -1};
    if (!isOffered) continue;
    HorizontalButtonsLayout& lengths = layoutOf(i);
    lengths.setLayout(config.matchLimit, [this, i](int index) {
      choices[i].index = index;
      TotalMatchesAndTicketsCalculation();
    });
    lengths.ButtonClick(config.defautlMatchesIndex);
  }
  testMatchAvailabilityMessage.setShown(!hasTests);
  TotalMatchesAndTicketsCalculation();
}

void CustomTourSeriesSettings::switchFormat(std::size_t format, bool isOn) {
  Choice& choice = choices[format];
  if (isOn) {
    layoutOf(format).enableItemSelection();
    layoutOf(format).ButtonClick(choice.previous);
  } else {
    layoutOf(format).disableItemSelection();
    choice = {.index = -1, .previous = choice.index};
  }
  TotalMatchesAndTicketsCalculation();
}

int CustomTourSeriesSettings::matchesOf(std::size_t format) const {
  const int index = choices[format].index;
  return index < 0 ? 0 : engine::at(tours().defaultCustomSeriesConfig.at(format).matchLimit, index);
}

int CustomTourSeriesSettings::tickets() const {
  return EconomyManager::instance->CustomTourReward(matchesOf(1), matchesOf(0), matchesOf(kTest)).tickets;
}

void CustomTourSeriesSettings::TotalMatchesAndTicketsCalculation() {
  ticketValue.text = "x" + std::to_string(tickets());
}

void CustomTourSeriesSettings::setupSeries() const {
  const bool isAnyOn = std::ranges::any_of(choices, [](const Choice& choice) { return choice.index >= 0; });
  tours().setupSeriesSettings(choices[0].index, choices[1].index, choices[2].index, isAnyOn);
}

void CustomTourSeriesSettings::explainTickets() {
  CustomTourUI::instance->ShowTicketCalculationInfoPanel(ticketValue.text);
}
