#include "hud/pitch_report_ui.hpp"

#include "engine/text.hpp"
#include "hud/match_words.hpp"
#include "match/match.hpp"
#include "match/peer.hpp"

ENGINE_COMPONENT(PitchReportUI)

/// Realtime matches have no difficulty.
void PitchReportUI::PitchReportsUI() {
  const Match& match = *Match::mmd;
  const auto powers = RewardedVideoPowers::initialiseValues(*match.gameMode, match.noOfOvers);
  widget<engine::ui::Text>("wicketsText").text = counted(powers.displayAvailableWickets(), "WICKET");
  widget<engine::ui::Text>("difficultyText").text = engine::text::upper(match.difficulty);
  _difficulty.setShown(!peer().isThere());
  _wicketAvailable.offset = peer().isThere() ? engine::vec2(0, 15.5f) : engine::vec2(-101.1f, 15.5f);
  _difficulty.offset = {74.8f, 15.5f};
}
