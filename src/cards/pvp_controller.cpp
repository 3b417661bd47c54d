#include <cmath>

#include "ballplay/bowling/bounce_at.hpp"
#include "cards/card_side.hpp"
#include "cards/pvp_card_stats.hpp"
#include "cards/pvp_manager.hpp"
#include "engine/component.hpp"
#include "engine/text.hpp"
#include "engine/ui/controls.hpp"
#include "fielding/player.hpp"
#include "match/innings/innings.hpp"
#include "match/match.hpp"
#include "score/player_data.hpp"
#include "teams/player_info.hpp"
#include "teams/team.hpp"

/// A developer's panel that tries other figures on the cards of the two cricketers in play. The player's own cards stay
/// as they are.
class PvpController : public engine::Component {
 public:
  /// Opens the panel, or closes it if it is open.
  void open() { panel.setShown(!panel.isShown()); }
  void ChangeBatsmanCardAndInfo();
  void ChangeBowlerCardAndInfo();

 private:
  struct Figure {
    engine::ui::Slider& slider;
    Text& chosen;
    Text& current;

    Figure(const PvpController& panel, const char* name);
    float take();
  };

  void change(Player* player);

  Widget& panel = widget<Widget>("panel");
  Figure battingAccuracy{*this, "battingAccuracy"}, shotPower{*this, "shotPower"};
  Figure bowlingAccuracy{*this, "bowlingAccuracy"}, bowlingSpeed{*this, "bowlingSpeed"};
  Figure bowlingTurn{*this, "bowlingTurn"};
};

ENGINE_COMPONENT(PvpController, ACTIONS(open, ChangeBatsmanCardAndInfo, ChangeBowlerCardAndInfo))

PvpController::Figure::Figure(const PvpController& panel, const char* name)
    : slider(panel.widget<engine::ui::Slider>(name)),
      chosen(panel.widget<engine::ui::Text>(name + std::string("Text"))),
      current(panel.widget<engine::ui::Text>(name + std::string("Current"))) {}

float PvpController::Figure::take() {
  const float value = std::nearbyint(slider.value() * 100) / 100;
  chosen.text = engine::text::fixed(value, 2);
  return value;
}

void PvpController::change(Player* player) {
  const float batting = battingAccuracy.take(), power = shotPower.take(), bowling = bowlingAccuracy.take();
  const float speed = bowlingSpeed.take(), turn = bowlingTurn.take();
  const auto man = player ? PvPManager::getPlayerInfoFromKeyName(player->data->info->keyName) : nullptr;
  if (!man || !player->playerCard) return;
  const auto card = player->playerCard = std::make_shared<Card>(*player->playerCard);
  card->battingAccuracy = {batting};
  card->maxPower = {power};
  card->bowlingAccuracy = {bowling};
  card->maxBowlingSpeed = {speed};
  card->maxTurn = {turn};
  auto& info = *player->data->info;
  PlayerPoints(*card, *man).applyTo(info);

  battingAccuracy.current.text = engine::text::number(info.battingAccuracy);
  shotPower.current.text = engine::text::number(info.battingAbility->maxPower);
  bowlingAccuracy.current.text = engine::text::number(info.bowlingAccuracy);
  bowlingSpeed.current.text = engine::text::number(info.bowlerAbility->maxBallSpeed);
  bowlingTurn.current.text = engine::text::number(info.bowlerAbility->maxTurn);
  for (auto* stats : object.allBelow<PvpCardStats>()) stats->RefreshCard();
}

void PvpController::ChangeBatsmanCardAndInfo() {
  if (Match::mmd->currentInnings) change(Match::mmd->currentInnings->battingTeam->currentBatsman);
}

void PvpController::ChangeBowlerCardAndInfo() {
  if (!Match::mmd->currentInnings) return;
  change(Match::mmd->currentInnings->bowlingTeam->currentBowler);
  if (BounceAt::bt) BounceAt::bt->showPointer();  // its size follows the bowler's new accuracy
}
