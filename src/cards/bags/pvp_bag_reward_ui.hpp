#pragma once

#include <string>
#include <string_view>

#include "cards/card_records.hpp"
#include "core/forward.hpp"
#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

class PlayerCardUI;

/// One of the cards that came out of the bag.
class CardReward : public engine::Component {
 public:
  Text& battingHand = widget<Text>("battingHand");

  PlayerCardUI& tile() const;
  /// Shows the card's details, among the player's cards.
  void OnClickCard();
};

/// The bag that the player gets because a friend has joined. It is shown closed until its cards have come from the
/// server.
class PvpBagRewardUI : public engine::Single<PvpBagRewardUI> {
 public:
  using Sprite = engine::ui::Sprite;

  /// Returns the screen, which is made at first use.
  static PvpBagRewardUI& ensure();

  void ShowBag(std::string_view bagName, const Sprite& bagSprite);
  /// Lets the player open the bag.
  void BagReady() { tapBtn.show(); }
  /// Opens the bag and shows its cards.
  void onTapBtn();
  /// Shows the cards, which belong to the player from now on.
  void ShowBagReward(const Sprite& bagSprite, const CricketBagsRewardInfo& cricketBagReward);
  static void CardInfo(CardReward& item, const Kova::Core::Common::PlayerInfo& man, const Card& card);
  void onBack();

 private:
  Widget& rewardScreen = widget<Widget>("rewardScreen");
  Text& rewardbagName = widget<Text>("rewardbagName");
  Image& bagImage = widget<Image>("bagImage");
  Button& tapBtn = widget<Button>("tapBtn");

  Widget& rewardBagScreen = widget<Widget>("rewardBagScreen");
  Text& rewardbagNamePurcahsed = widget<Text>("rewardbagNamePurcahsed");
  Image& bagImagePurchased = widget<Image>("bagImagePurchased");
  Widget& lineLessThen5 = widget<Widget>("lineLessThen5");
  Widget& greaterThen4 = widget<Widget>("greaterThen4");
};
