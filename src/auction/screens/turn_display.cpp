#include "auction/screens/turn_display.hpp"

#include "auction/screens/in_auction.hpp"
#include "core/game_utility.hpp"
#include "engine/ui/tween.hpp"
#include "teams/all_team_data.hpp"

namespace VazAuction {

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
