#pragma once

#include <string>
#include <string_view>

#include "engine/component.hpp"

namespace VazAuction {

/// Plays the auctioneer's voice, his hammer and the murmur of the room. A new line cuts off the one before. Silent
/// while the auction is paused.
class AudioController : public engine::Component {
 public:
  void playWelcomeMsg1() { say("Play_welcome1"); }
  void playWelcomeMsg2() { say("Play_welcome2"); }
  void playWelcomeMsg3() { say("Play_welcome3"); }
  void first_Player() { say("Play_first_player"); }
  void next_player() { say("Play_next_player"); }
  void openingBidIntro();
  void openingBidNextPlayer() { say("Play_opening_bid_next_player"); }
  void welcomeBid(const std::string& team) { say("Play_welcome_team_" + team); }
  void generalBid(const std::string& team);
  void checkMoreBidinng() { say("Play_check_more_bids_Random"); }
  void askRtm() { say("Play_rtm_request"); }
  void yesRtm() { say("Play_yes_rtm"); }
  void selling_player() { say("Play_selling_player_Random"); }
  void PlayHammerSound() { say("Play_wood_hammer"); }
  void PlayerSold(const std::string& team) { say("Play_player_sold_to_" + team); }
  void skipAudio();

  /// Starts the murmur of a full room.
  void murmur();

 private:
  void wake() override;
  void update() override;
  void destroyed() override;

  void say(std::string_view event);
  void sleep(bool sleeps);

  engine::Object& room = anchor("room");
  bool isAsleep = false;
};

}  // namespace VazAuction
