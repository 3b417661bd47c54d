#pragma once

#include <vector>

#include "auction/game_model.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

namespace VazAuction {

/// The bidding at a glance: the player on sale, the highest bid and its bidder, the countdown, and what the user has
/// left.
class TurnDisplay : public engine::Component {
 public:
  void GiveBid();
  void FastBid();
  // The user's answer to "do you match this bid?".
  void Ok();
  void cancle();

 private:
  void update() override;
  void showFranchises(const GameModel& model);
  void showOwn(const Franchise& mine, int overseasLimit);
  void showPlayerCard(const DataHolder& player);
  void showBid(const GameModel& model);
  void showMatching(const GameModel& model);
  void showSale(const GameModel& model);
  void noteOutcome(const GameModel& model);

  /// The player on the screen, whose outcome is still to be told, and the last one for whom the right to match was
  /// asked.
  const DataHolder* shown = nullptr;
  const DataHolder* asked = nullptr;
  Rupees shownBid = 0;

  // In the order of the franchises.
  std::vector<engine::ui::Panel*> plates = widgets<engine::ui::Panel>("plate");
  std::vector<Image*> emblems = widgets<Image>("plateEmblem");
  std::vector<Text*> codes = widgets<Text>("plateCode");
  std::vector<Text*> purses = widgets<Text>("platePurse");
  std::vector<Text*> sizes = widgets<Text>("plateSize");

  Widget& PlayerInfo = widget<Widget>("PlayerInfo");
  Image& RoleCard = widget<Image>("RoleCard");
  Text& PlayerName = widget<Text>("PlayerName");
  Text& Role = widget<Text>("Role");
  Text& Ability = widget<Text>("Ability");
  Text& PrevTeamCard = widget<Text>("PrevTeamCard");
  Text& Country = widget<Text>("Country");
  Text& AgeCard = widget<Text>("AgeCard");
  Text& BatCard = widget<Text>("BatCard");
  Text& BowlCard = widget<Text>("BowlCard");
  Text& T20CpCard = widget<Text>("T20CpCard");
  Text& VazMatchesCard = widget<Text>("VazMatchesCard");
  Text& BasePrice = widget<Text>("BasePrice");

  Widget& Biding2 = widget<Widget>("Biding2");
  Image& TimerFillImg = widget<Image>("TimerFillImg");
  Text& TimerText = widget<Text>("TimerText");
  Image& BiderImage = widget<Image>("BiderImage");
  Text& BidderName = widget<Text>("BidderName");
  Text& CurrentBid = widget<Text>("CurrentBid");
  Text& NextBid = widget<Text>("NextBid");
  Button& BidBtn = widget<Button>("BidBtn");
  Button& fastBidBtn = widget<Button>("fastBidBtn");

  Text& balance = widget<Text>("balance");
  Text& places = widget<Text>("places");
  Text& overseasPlaces = widget<Text>("overseasPlaces");
  Text& matchCards = widget<Text>("matchCards");

  Widget& Rtm = widget<Widget>("Rtm");
  Text& rtmQuestion = widget<Text>("rtmQuestion");
  Widget& BotRtm = widget<Widget>("BotRtm");
  Text& botRtmText = widget<Text>("botRtmText");
  Widget& SoldToPanel = widget<Widget>("SoldToPanel");
  Image& soldToImage = widget<Image>("soldToImage");
  Text& soldPlayer = widget<Text>("soldPlayer");
  Text& soldPrice = widget<Text>("soldPrice");
  Widget& outcomeBox = widget<Widget>("outcomeBox");
  Text& outcome = widget<Text>("outcome");
};

}  // namespace VazAuction
