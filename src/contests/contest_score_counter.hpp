#pragma once

#include <string_view>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

class Innings;
namespace Kova::Core::Common {
struct BallChar;
}

/// Makes the counter, in a contest's match alone.
class ZCLScoreCounter : public engine::Component {
 private:
  void wake() override;
};

/// Counts the campaign's score ball by ball, beside the player's best. Only shows it: what counts is the post after the
/// innings. Out of sight until the first ball, and steps back a little while one is in play.
class ContestScoreCounter : public engine::Single<ContestScoreCounter> {
 public:
  void Init();
  void UpdateScore(const Kova::Core::Common::BallChar& ball);
  void SetState(std::string_view inningState);
  static std::string_view ScoreText(int campaignID);

 private:
  using Text = engine::ui::Text;
  using Widget = engine::ui::Widget;

  void wake() override;
  void lateUpdate() override;
  void stateChanged(const Innings& innings);
  void refresh();
  void showGain(int gain);
  /// After so many overs; the last one leaves nothing to tell.
  void tellNextPlace(int overs) const;

  Widget& myGroup = dynamic_cast<Widget&>(object);
  engine::ui::Image& Img_campain = widget<engine::ui::Image>("campaignImage");
  Widget& Pnl_bestScore = widget<Widget>("bestPanel");
  Text& Lbl_score = widget<Text>("scoreLabel");
  Text& Txt_score = widget<Text>("score");
  Text& Txt_bestScore = widget<Text>("bestScore");
  Text& gainText = widget<Text>("gain");
  bool init = false;
  int score = 0;
  /// Never falls; -1 where there is none yet.
  int bestScore = -1;
  /// The best of the innings in play: a partnership's score begins anew with each wicket.
  int bestOfInnings = 0;
  bool newBestScore = false;
  bool revealing = true;
  engine::RoutineHandle gaining_;
};
