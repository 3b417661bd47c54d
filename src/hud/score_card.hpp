#pragma once

#include "engine/component.hpp"
#include "engine/routine.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "hud/score_card_rows.hpp"
#include "shell/widgets/scroll_auto_adjust.hpp"

class CutScene;
class PauseMenu;

/// A scorecard over the whole screen: one innings, and in a Test the side's two innings on pages.
class ScoreCard : public engine::Component {
 public:
  /// The whole card.
  Widget& animator = widget<Widget>("card");
  bool isVisible = false;

  /// Opens the scorecard, either for a cutscene, which waits for it, or for the pause screen, to which it returns.
  void show(const Innings& inning, CutScene* cs, PauseMenu* pm);
  void hide();
  void nextButton();
  /// Called when another page was dragged onto the screen, in a Test.
  void onDragEnd();

 protected:
  struct Shown {
    const Team& side;
    const Innings *first, *second;  // the side's two innings in a Test
  };

  void wake() override;

 private:
  virtual Shown chosen(const Innings& inning) const = 0;
  virtual void opened() {}

  void showPages(const Shown& shown);
  engine::Routine leave();

  engine::ui::Button& next = widget<engine::ui::Button>("nextButton");
  Text& inningsStatus = widget<Text>("inningsStatus");
  engine::ui::Image& countryImage = widget<engine::ui::Image>("countryImage");
  Widget& countryImageBg = widget<Widget>("countryImageBg");
  Text& countryName = widget<Text>("countryName");
  Widget& odiPanelGO = widget<Widget>("odiPanel");
  Widget& testPanelGO = widget<Widget>("testPanel");
  engine::Ref<ScrollAutoAdjust> sAA;
  engine::Ref<ScoreCardInningData> odiPanel, inning1Panel, inning2Panel;
  engine::Ref<CutScene> cs;
  engine::Ref<PauseMenu> pm;
  engine::RoutineHandle leaving;
};

/// The scorecard of the side that bats.
class BattingScorecard : public engine::Single<BattingScorecard, ScoreCard> {
 public:
  static inline engine::Ref<BattingScorecard>& basc = instance;

 private:
  Shown chosen(const Innings& inning) const override;
  void opened() override;
};

/// The scorecard of the side that bowls.
class BowlingScoreCard : public engine::Single<BowlingScoreCard, ScoreCard> {
 public:
  static inline engine::Ref<BowlingScoreCard>& bosc = instance;

 private:
  Shown chosen(const Innings& inning) const override;
};
