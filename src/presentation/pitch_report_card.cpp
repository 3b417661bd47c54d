#include "presentation/pitch_report_card.hpp"

#include "engine/random.hpp"
#include "match/match.hpp"

using engine::ui::Colour;
using engine::ui::rgba;

// After the stadium has been settled.
ENGINE_COMPONENT(PitchReportCard, order(110))

namespace {

const std::vector<engine::ui::Sprite> kPitches{"pitch/cracked", "pitch/plain", "pitch/worn"};
const std::vector<engine::ui::Sprite> kWeathers{"weather/wind", "weather/cloud", "weather/sun"};

Colour colourOf(const PitchType& pitch) {
  return pitch.name == "DUSTY" ? rgba(214, 160, 104) : pitch.name == "GREEN" ? rgba(150, 190, 96) : rgba(226, 206, 150);
}

}  // namespace

void PitchReportCard::start() {
  const Match& match = *Match::mmd;
  const PitchType& pitch = match.stadiumPitchCondition;
  pitchType.colour = colourOf(pitch);
  pitchType.sprite = engine::looseRandom().pick(kPitches);
  weatherType.sprite = engine::looseRandom().pick(kWeathers);
  stadiumNameText.text = match.SelectedStadiumInMatch.displayName;
  pitchTypeText.text = pitch.name + " PITCH";
  weatherText.text = "WINDY";
}
