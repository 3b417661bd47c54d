#pragma once

#include "core/forward.hpp"
#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Shows what the card of a cricketer in play does for him. It is filled anew whenever it is shown.
class PvpCardStats : public engine::Component {
 public:
  virtual void RefreshCard() = 0;

 protected:
  /// Returns false and writes nothing if he has no card.
  bool fill(const Player* player, const Team& side);

  Text& playerName = widget<Text>("playerName");
  Text& playerStyle = widget<Text>("playerStyle");
  Text& battingAccuracy = widget<Text>("battingAccuracy");
  Text& battingPower = widget<Text>("battingPower");
  Text& bowlingAccuracy = widget<Text>("bowlingAccuracy");
  Text& bowlingSpeed = widget<Text>("bowlingSpeed");
  Image& flag = widget<Image>("flag");

 private:
  void enable() override { RefreshCard(); }
};

class PvpBatsmanStats : public PvpCardStats {
 public:
  void RefreshCard() override;
};
class PvpBowlerStats : public PvpCardStats {
 public:
  void RefreshCard() override;
};
