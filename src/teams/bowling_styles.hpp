#pragma once

#include <string_view>
#include <vector>

namespace Kova::Core::Common {

/// Right and left arm: fast, fast-medium, medium-fast, medium; then off break, leg break, left-arm orthodox and wrist
/// spin.
enum class BowlingStyle : int { RF, RFM, RMF, RM, LF, LFM, LMF, LM, OB, LB, SLA, SLW };

/// The kinds of ball. Their codes are stored in databases and sent to peers.
enum class BallDelivery : int {
  LC,
  OC,
  IS,
  OS,
  RS,
  OB,
  TS,
  AB,
  CB,
  DSR,
  TSR,
  LB,
  GGLY,
  FLKR,
  SLDR,
  FLPR,
  STR,
  SL,
  CNMN
};
inline constexpr int kBallDeliveries = 19;

/// Look-ups by a bowler's style and by the code of a delivery.
namespace BowlingHelper {

extern const std::vector<BowlingStyle> fastbowlingStyles;
extern const std::vector<BowlingStyle> mediumPacebowlingStyles;
extern const std::vector<BowlingStyle> spinbowlingStyles;

/// The counterpart for the other arm; a style of the wanted arm comes back as it is.
BowlingStyle GetLeftHandBowlingStyle(BowlingStyle style);
BowlingStyle GetRightHandBowlingStyle(BowlingStyle style);

/// The deliveries that a bowler of this style can bowl, in the order in which the bowling screen lists them.
std::vector<BallDelivery> GetBallDeliveries(BowlingStyle style);
bool IsSwingball(BallDelivery delivery);

// Read an exact code, such as "LB". An unknown one gives a straight ball, or right-arm medium.
BallDelivery GetBallDelivery(std::string_view code);
BowlingStyle GetBowlingStyle(std::string_view code);
std::string_view code(BallDelivery delivery);
std::string_view code(BowlingStyle style);

std::string_view GetBowlingStyleFullName(BowlingStyle style);
std::string_view GetDeliveryFullName(std::string_view code);

bool IsFastBowler(BowlingStyle style);
bool IsSpinBowler(BowlingStyle style);
bool IsMediumPaceBowler(BowlingStyle style);

}  // namespace BowlingHelper
}  // namespace Kova::Core::Common
