#include "presentation/ground/pitch_report_card.hpp"

#include "match/match.hpp"
#include "match/weather_manager.hpp"

using engine::ui::Colour;
using engine::ui::rgba;

// Starts after the stadium has been settled.
ENGINE_COMPONENT(PitchReportCard, order(110))

namespace {

const Colour dryPitchClr = rgba(226, 206, 150), dustyPitchClr = rgba(214, 160, 104), greenPitchClr = rgba(150, 190, 96);

}  // namespace

void PitchReportCard::start() {
  const Match& match = *Match::mmd;
  const PitchType& pitch = match.stadiumPitchCondition;
  const auto show = [this](std::string_view picture, Colour colour) {
    pitchType.sprite = picture;
    pitchType.colour = colour;
  };
  if (pitch == PitchType::DRY) show("pitch/cracked", dryPitchClr);
  if (pitch == PitchType::DUSTY) show("pitch/worn", dustyPitchClr);
  if (pitch == PitchType::GREEN) show("pitch/plain", greenPitchClr);
  stadiumNameText.text = match.SelectedStadiumInMatch.displayName;
  pitchTypeText.text = pitch.name + " PITCH";
  const auto sky = WeatherManager::forecast();
  weatherType.sprite = sky.picture;
  weatherText.text = sky.name;
}
