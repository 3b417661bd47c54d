#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json.hpp"

namespace Kova::Core::Common {

struct BallChar;
struct PlayerInfo;

using Deliveries = std::vector<std::shared_ptr<BallChar>>;

/// What a cricketer may be on the field.
namespace PlayerRole {
inline constexpr std::string_view batsman = "Batsman0";
inline constexpr std::string_view runner = "Runner1";
inline constexpr std::string_view bowler = "Bowler2";
inline constexpr std::string_view fielder = "fielder3";
inline constexpr std::string_view wicketKeeper = "wicketkeeper4";
inline constexpr std::string_view unassigned = "unAssigned";
}  // namespace PlayerRole

/// One cricketer's figures in one innings.
struct PlayerInningData {
  int runsScored = 0;
  bool isOut = false;
  std::string battingStatus;
  /// Wides and no-balls are not counted.
  int ballsFaced = 0;
  /// Wides and no-balls included.
  Deliveries deliveriesPlayed;
  Deliveries deliveriesBowled;
  int singlesTaken = 0;
  int doublesTaken = 0;
  int tripplesTaken = 0;
  int foursHit = 0;
  int sixesHit = 0;
  std::shared_ptr<BallChar> deliveryWhichGotUOut;
  int totalValidBallsBowled = 0;
  int wicketsTaken = 0;
  int runsGiven = 0;
  int noBallsBowled = 0;
  int wideBallsBowled = 0;
  int maidenOversBowled = 0;

  int oversBowled() const { return totalValidBallsBowled / 6; }
  int currentOverBallsBowled() const { return totalValidBallsBowled % 6; }

  void reset() { *this = {}; }

  FIELDS(runsScored, isOut, battingStatus, ballsFaced, singlesTaken, doublesTaken, tripplesTaken, foursHit, sixesHit,
         totalValidBallsBowled, wicketsTaken, runsGiven, noBallsBowled, wideBallsBowled, maidenOversBowled)
};

/// A cricketer in a match: profile, role, batting power, and his figures of up to two innings.
struct PlayerData {
  std::shared_ptr<PlayerInfo> info;
  bool isCaptain = false;
  std::string playerRole;
  float maxPower = 1;
  float minPower = 0.6f;
  float deltaPower = 0.1f;
  /// The force of a shot is multiplied by both powers.
  float power = 0.6f;
  float power1 = 0.6f;
  float confidenceLevel = 0.7f;
  /// 0 to 1
  float currentConfidence = 0;
  /// The side's first and second innings. Both are missing until the player is reset for a match.
  std::array<std::shared_ptr<PlayerInningData>, 2> inningPairData;
  std::shared_ptr<PlayerInningData> currentData;

  bool isBatsman() const { return playerRole == PlayerRole::batsman; }
  bool isRunner() const { return playerRole == PlayerRole::runner; }
  bool isBowler() const { return playerRole == PlayerRole::bowler; }
  bool isFielder() const { return playerRole == PlayerRole::fielder; }
  bool isWicketKeeper() const { return playerRole == PlayerRole::wicketKeeper; }
  void SetPlayerRole(std::string_view role) { playerRole = role; }

  // The figures of the innings in play.
  int runsScored() const { return currentData->runsScored; }
  bool isOut() const { return currentData->isOut; }
  void setIsOut(bool out) { currentData->isOut = out; }
  int ballsFaced() const { return currentData->ballsFaced; }
  int singlesTaken() const { return currentData->singlesTaken; }
  int doublesTaken() const { return currentData->doublesTaken; }
  int tripplesTaken() const { return currentData->tripplesTaken; }
  int foursHit() const { return currentData->foursHit; }
  int sixesHit() const { return currentData->sixesHit; }
  int noBallsBowled() const { return currentData->noBallsBowled; }
  int wideBallsBowled() const { return currentData->wideBallsBowled; }
  int maidenOversBowled() const { return currentData->maidenOversBowled; }
  const std::shared_ptr<BallChar>& deliveryWhichGotUOut() const { return currentData->deliveryWhichGotUOut; }
  void setDeliveryWhichGotUOut(std::shared_ptr<BallChar> bc) { currentData->deliveryWhichGotUOut = std::move(bc); }
  /// Notes that he is out, off this delivery. `giveOut` asks the law first.
  void setOut(const std::shared_ptr<BallChar>& bc);
  int wicketsTaken() const { return currentData->wicketsTaken; }
  int runsGiven() const { return currentData->runsGiven; }
  int totalValidBallsBowled() const { return currentData->totalValidBallsBowled; }
  void setTotalValidBallsBowled(int balls) { currentData->totalValidBallsBowled = balls; }
  int oversBowled() const { return currentData->oversBowled(); }
  int currentOverBallsBowled() const { return currentData->currentOverBallsBowled(); }
  const Deliveries& deliveriesPlayed() const { return currentData->deliveriesPlayed; }
  const Deliveries& deliveriesBowled() const { return currentData->deliveriesBowled; }

  /// The figures of match innings 0 to 3; none for any other number.
  std::shared_ptr<PlayerInningData> getData(int inningIndex) const;

  /// Man-of-the-match points over both innings.
  float momPoints() const;
  static float calcMomPoints(int runs, int wicketsTaken) { return static_cast<float>(wicketsTaken * 25 + runs); }

  /// Adds a scored delivery to the figures of the striker.
  void addPlayedBall(const std::shared_ptr<BallChar>& bc);
  /// Adds a scored delivery to the figures of the bowler. Both counts are those after the scorer has recorded it, so
  /// that an empty over after a scoreless one means a maiden.
  void addBowledBallAndWicketsTaken(const std::shared_ptr<BallChar>& bc, int currentOverBallsCount,
                                    int previousOverSCore);
};

}  // namespace Kova::Core::Common
