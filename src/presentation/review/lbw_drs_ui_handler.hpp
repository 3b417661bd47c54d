#pragma once

#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// Shows what the third umpire finds about a leg before, row by row, over the path of the ball.
class LbwDrsUIHandler : public engine::Single<LbwDrsUIHandler> {
 public:
  /// Opens the panel with the side's name and the ruling on the field. The functions below add the other rows.
  void ShowDRSPanel(bool isRetained, bool isOut, bool isPitchedInLine, bool isImpactInLine, bool isHittingWickets,
                    std::string_view country);
  void ShowPitching() { GO_Pitching.opacity = 1; }
  void ShowImpact() { GO_Impact.opacity = 1; }
  void ShowWickets() { GO_Wicket.opacity = 1; }
  /// Shows the last row, with the result of the review.
  void ShowReviewd() { GO_ReviewedDecisionBottom.show(); }
  void HideDRSPanel();
  bool IsVisible() const { return panel.isActive(); }

 private:
  void wake() override;
  void reset();
  void fill(Text& text, Widget& background, bool value, const char* ifTrue, const char* ifFalse, bool isOut) const;

  // Background colours of findings that speak for out, and for the batsman.
  const engine::ui::Colour outColor = engine::ui::colour("red"), notOutColor = engine::ui::colour("green");

  Widget& panel = widget<Widget>("panel");
  Text& Txt_Pitching = widget<Text>("Txt_Pitching");
  Text& Txt_Impact = widget<Text>("Txt_Impact");
  Text& Txt_Wicket = widget<Text>("Txt_Wicket");
  Text& Txt_OriginalDecision = widget<Text>("Txt_OriginalDecision");
  Text& Txt_ReviewedDecision = widget<Text>("Txt_ReviewedDecision");
  Text& Txt_Country = widget<Text>("Txt_Country");
  Widget& Img_Picthing = widget<Widget>("Img_Picthing");
  Widget& Img_Impact = widget<Widget>("Img_Impact");
  Widget& Img_Wicket = widget<Widget>("Img_Wicket");
  Widget& Img_OrginalDecision = widget<Widget>("Img_OrginalDecision");
  Widget& Img_ReviewedDecision = widget<Widget>("Img_ReviewedDecision");
  Widget& GO_Pitching = widget<Widget>("GO_Pitching");
  Widget& GO_Impact = widget<Widget>("GO_Impact");
  Widget& GO_Wicket = widget<Widget>("GO_Wicket");
  Widget& GO_OriginalDecision = widget<Widget>("GO_OriginalDecision");
  Widget& GO_ReviewedDecision = widget<Widget>("GO_ReviewedDecision");
  Widget& GO_ReviewedDecisionBottom = widget<Widget>("GO_ReviewedDecisionBottom");
};
