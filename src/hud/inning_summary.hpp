#pragma once

#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "hud/table4x2.hpp"

class Innings;

/// The break between two innings, and on a second screen those of a Test: lunch, tea and the close of a day. The next
/// button hands control back to the match.
class InningSummary : public engine::Component {
 public:
  using Text = engine::ui::Text;

  /// The components on the screen objects "InningSummary" and "daySummary".
  static inline engine::Ref<InningSummary> instance;
  static inline engine::Ref<InningSummary> dayStatusInstance;

  InningSummary() { (object.name == "daySummary" ? dayStatusInstance : instance) = this; }

  engine::ui::Widget& screenPanel = widget<engine::ui::Widget>("screenPanel");
  engine::Ref<engine::Object> cashWinModeResultScreenGO;
  Text& matchSummary = widget<Text>("matchSummary");
  /// What the next side has to do. Used where `matchSummary` is empty: in a Test, after rain that has changed the
  /// target, and in a match that is only watched.
  Text& task = widget<Text>("task");
  Text& upperMessage = widget<Text>("upperMessage");
  std::vector<engine::ui::Image*> flags = widgets<engine::ui::Image>("flags");
  std::vector<engine::ui::Image*> mpFlagsBG = widgets<engine::ui::Image>("mpFlagsBG");
  std::vector<Table4x2InInningSummary*> miniScoreCards;
  engine::ui::Widget& breakPanelGO = widget<engine::ui::Widget>("breakPanelGO");
  Text& breakTypeText = widget<Text>("breakTypeText");
  Text& subText = widget<Text>("subText");
  Text& bottomSummaryText = widget<Text>("bottomSummaryText");
  engine::ui::Button& nextButtonGO = widget<engine::ui::Button>("nextButton");
  /// True if an advertisement may show at the end of the innings.
  bool showVideoAdOnInningEnd = true;
  /// Seconds until a realtime or watched match goes on by itself.
  float inningSummaryTimer = 10;

  static constexpr int kInningsOver = 4;
  /// Opens the screen. `screenToShow`: 1 lunch, 2 tea, 3 the close of a day, `kInningsOver`.
  void showInningSummary(const Innings& innings, int screenToShow);
  void nextButton();
  void hideInningSummary();
  void homeBtn();
  void resmueNowBtn();
  void testReset() {}
  void loadMenuScene();

 private:
  /// What the analytics learn about a Test's innings.
  struct Figures {
    int totalOvers = 0;
    std::string totalRuns, difficulty, playerTeam, aiTeam;
    int whichInning = 0;
    int whichDay = 0;
  };

  void wake() override;
  void update() override;

  std::string targetLine() const;
  void showSides();
  void showBreak(const Innings& innings, int session);
  void showInningsOver(const Innings& innings);
  void visitAd();
  void endCutScene();
  void tellOfOpening(const Innings& innings);
  void collectFigures(const Innings& innings);
  void sendTutorialEvents();
  void sendTestEvent(std::string_view action) const;
  std::string_view ownAction() const;

  /// Takes the place of `breakPanelGO` at the end of an innings.
  engine::ui::Widget& inningsOver = widget<engine::ui::Widget>("inningsOver");
  Figures figures;
};
