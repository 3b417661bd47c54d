#include "presentation/ground/pitch_report_card.hpp"

#include "engine/random.hpp"
#include "match/match.hpp"

using engine::ui::Colour;
using engine::ui::rgba;

// After the stadium has been settled.
ENGINE_COMPONENT(PitchReportCard, order(110))

namespace {

const std::vector<engine::ui::Sprite> kPitches{"pitch/cracked", "pitch/plain", "pitch/worn"};
const Colour dryPitchClr = rgba(226, 206, 150), dustyPitchClr = rgba(214, 160, 104), greenPitchClr = rgba(150, 190, 96);

}  // namespace

void PitchReportCard::start() {
  const Match& match = *Match::mmd;
  const PitchType& pitch = match.stadiumPitchCondition;
  if (pitch == PitchType::DRY) pitchType.colour = dryPitchClr;
  if (pitch == PitchType::DUSTY) pitchType.colour = dustyPitchClr;
  if (pitch == PitchType::GREEN) pitchType.colour = greenPitchClr;
  pitchType.sprite = engine::looseRandom().pick(kPitches);
  stadiumNameText.text = match.SelectedStadiumInMatch.displayName;
  pitchTypeText.text = pitch.name + " PITCH";
  // As the card of the day has told it.
  const bool isLate = Match::StadiumLightsOn();
  weatherType.sprite = isLate ? "weather/clear" : "weather/sun";
  weatherText.text = isLate ? "CLEAR" : "SUNNY";
}
