#include <vector>

#include "auction/game_model.hpp"
#include "auction/screens/in_auction.hpp"
#include "core/game_utility.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/tween.hpp"
#include "teams/all_team_data.hpp"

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

ENGINE_COMPONENT(TurnDisplay, ACTIONS(GiveBid, FastBid, Ok, cancle))

void TurnDisplay::GiveBid() {
  GameUtility::playButtonSound();
  rules().bidManager.GiveBid(gameModel().myTeam());
}
void TurnDisplay::FastBid() {
  GameUtility::playButtonSound();
  rules().skipBid.FastBid();
}
void TurnDisplay::Ok() { rules().rTM.answer(gameModel().myTeam(), true); }
void TurnDisplay::cancle() { rules().rTM.answer(gameModel().myTeam(), false); }

void TurnDisplay::update() {
  GameModel& model = gameModel();
  noteOutcome(model);
  showFranchises(model);
  showOwn(model.myTeam(), model.OverSeasLimit);
  PlayerInfo.setShown(model.CurrentSelectedPlayer);
  Biding2.setShown(model.CurrentSelectedPlayer);
  if (!model.CurrentSelectedPlayer) return;
  showPlayerCard(*model.CurrentSelectedPlayer);
  showBid(model);
  showMatching(model);
  showSale(model);
}

/// Tells how the turn of the player before has ended. That one may have been over at once.
void TurnDisplay::noteOutcome(const GameModel& model) {
  if (shown == model.CurrentSelectedPlayer) return;
  outcomeBox.setShown(shown);
  if (shown) {
    const bool isSold = shown->SoldAt > 0;
    outcome.text = shown->PlayerName + (isSold ? ": " + shown->SoldTo + ", " + inLakh(shown->SoldAt) : ": unsold");
    engine::ui::play(outcomeBox, "slideDown");
  }
  shown = model.CurrentSelectedPlayer;
  shownBid = 0;
}

void TurnDisplay::showFranchises(const GameModel& model) {
  for (std::size_t i = 0; i < model.VazTeams.size(); ++i) {
    const Franchise& team = model.VazTeams[i];
    const bool isBidder = model.CurrentBidder == &team;
    plates.at(i)->setStyle(isBidder ? "cardSelected" : "card");
    emblems.at(i)->sprite = AllTeamData::LoadSprite(team.code);
    codes.at(i)->text = team.code;
    codes.at(i)->colour = engine::ui::colour(team.code == model.MyTeam ? "gold" : "white");
    purses.at(i)->text = inLakh(team.BalanceValue);
    sizes.at(i)->text = std::to_string(team.squad.size());
    purses.at(i)->colour = sizes.at(i)->colour = engine::ui::colour(isBidder ? "white" : "mist");
  }
}

void TurnDisplay::showOwn(const Franchise& mine, int overseasLimit) {
  balance.text = inLakh(mine.BalanceValue);
  places.text = std::to_string(Franchise::kMostPlayers - std::ssize(mine.squad));
  overseasPlaces.text = std::to_string(overseasLimit - mine.tally().overSeas());
  matchCards.text = std::to_string(mine.RetainCard);
}

void TurnDisplay::showPlayerCard(const DataHolder& player) {
  RoleCard.sprite = spriteOf(player.PlayerType);
  PlayerName.text = player.PlayerName;
  Role.text = std::string(nameOf(player.PlayerType)) + ", " + std::string(nameOf(player.NT));
  Ability.text = "Ability " + abilityOf(player);
  PrevTeamCard.text = player.PrevTeam;
  Country.text = player.stats.country;
  AgeCard.text = player.stats.age;
  BatCard.text = player.stats.battingstyle;
  BowlCard.text = player.stats.bowlingstyle;
  T20CpCard.text = player.stats.t20caps;
  VazMatchesCard.text = player.stats.iplmatches;
  BasePrice.text = inLakh(player.BasePrice);
}

void TurnDisplay::showBid(const GameModel& model) {
  constexpr float kWholeRing = 20;  // seconds of a full ring
  const bool isOpen = model.phase == Phase::open;
  TimerText.text = isOpen ? std::to_string(model.Time) : "";
  TimerFillImg.fill = isOpen ? static_cast<float>(model.Time) / kWholeRing : 0;
  TimerFillImg.colour = engine::ui::colour(model.Time > 5 ? "white" : "red");

  const Franchise* const leader = model.CurrentBidder;
  BiderImage.sprite = leader ? AllTeamData::LoadSprite(leader->code) : "icon/gavel";
  BidderName.text = leader ? "BID BY : " + leader->code : "BASE PRICE";
  BidderName.colour = engine::ui::colour(leader && leader->code == model.MyTeam ? "gold" : "white");
  CurrentBid.text = inLakh(model.CurrentBidVal);
  if (leader && model.CurrentBidVal != shownBid) engine::ui::play(CurrentBid, "stamp");
  shownBid = model.CurrentBidVal;

  NextBid.text = isOpen ? "Next Bid: " + inLakh(model.NextBidVal) : "";
  BidBtn.interactable = rules().bidManager.mayBid(gameModel().myTeam());
  fastBidBtn.interactable = rules().skipBid.mayFastBid();
}

void TurnDisplay::showMatching(const GameModel& model) {
  const DataHolder& player = *model.CurrentSelectedPlayer;
  const bool isAsking = model.phase == Phase::matching, isAskingUser = rules().rTM.isAskingUser();
  if (isAsking) asked = &player;
  Rtm.setShown(isAskingUser);
  if (isAskingUser)
    rtmQuestion.text = model.CurrentBidder->code + " has " + player.PlayerName + " for " + inLakh(model.CurrentBidVal) +
                       ". Do you match this bid?";
  BotRtm.setShown((isAsking && !isAskingUser) || (model.phase == Phase::sale && asked == &player));
  if (isAsking)
    botRtmText.text = "ASKING " + player.PrevTeam + " TO MATCH THIS BID";
  else if (BotRtm.isShown())
    botRtmText.text = player.PrevTeam + (model.CurrentBidder->code == player.PrevTeam ? " HAS MATCHED THIS BID"
                                                                                      : " HAS CANCELLED THIS MATCH");
}

void TurnDisplay::showSale(const GameModel& model) {
  const bool isSold = model.phase == Phase::sale;
  SoldToPanel.setShown(isSold);
  if (!isSold) return;
  soldToImage.sprite = AllTeamData::LoadSprite(model.CurrentBidder->code);
  soldPlayer.text = model.CurrentSelectedPlayer->PlayerName;
  soldPrice.text = inLakh(model.CurrentBidVal);
}

}  // namespace VazAuction
