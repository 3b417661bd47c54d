#include <string>

#include "auction/screens/in_auction.hpp"
#include "core/game_utility.hpp"
#include "engine/component.hpp"
#include "engine/scene.hpp"
#include "engine/ui/lists.hpp"
#include "shell/widgets/widgets_below.hpp"
#include "teams/all_team_data.hpp"

namespace VazAuction {

/// The board of ten cards on which the user chooses his franchise.
class ChangeTeamSprite : public engine::Component {
 public:
  void SelectMyTeam(const std::string& code);

 private:
  void wake() override;
  void enable() override { AdjustSelectionSprite(); }
  void AdjustSelectionSprite();

  engine::ui::Stack& cards = widget<engine::ui::Stack>("cards");
};

ENGINE_COMPONENT(ChangeTeamSprite)

void ChangeTeamSprite::wake() {
  for (const char* code : {"MI", "RCB", "PK", "KKR", "LSG", "CSK", "DC", "RR", "SRH", "GT"}) {
    auto& card = dynamic_cast<engine::ui::Button&>(engine::build("auction_franchise", cards));
    card.name = code;
    widgetBelow<engine::ui::Image>(card, "emblem").sprite = AllTeamData::LoadSprite(code);
    widgetBelow<engine::ui::Text>(card, "fullName").text = AllTeamData::FetchAuctionTeams.at(code);
    card.pressed.join(*this, [this, code] { SelectMyTeam(code); });
  }
}

void ChangeTeamSprite::SelectMyTeam(const std::string& code) {
  GameUtility::playButtonSound();
  gameModel().MyTeam = code;
  AdjustSelectionSprite();
}

void ChangeTeamSprite::AdjustSelectionSprite() {
  for (engine::Object* card : cards.children())
    dynamic_cast<engine::ui::Button&>(*card).selected = card->name == gameModel().MyTeam;
}

}  // namespace VazAuction
