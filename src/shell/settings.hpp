#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class HorizontalButtonsLayout;

/// What the player sets: sound, replays, the commentary's language, his controls, and how much the graphics show. The
/// main menu has one such screen behind its gear and one on the way into a match, the match another over its pause.
///
/// Sound, replays, language and controls are stored as they are chosen, the graphics when the screen is left.
class Settings : public engine::Component {
 public:
  using Row = HorizontalButtonsLayout;

  /// The one that was shown last in this scene.
  static engine::Ref<Settings> instance;
  static engine::Ref<Row> commentryLayout;

  /// Shows what is stored. The rows are pressed for that, as by a tap.
  void generateView();
  /// 1 to 5, as in `ControlType`.
  void OnClickBattingControl(int battingindex);
  void MangeBattingUI();
  void OnNavigate();
  void Navigate() {}

  void OnClickBackButton();
  /// By the way back that this screen has.
  void leave();
  // On the way into a match.
  void OnClickBack();
  void OnClickNext();

  /// Recording and graphics as they are stored.
  static void ApplySettings();
  /// Stored, and heard at once.
  static void setSound(bool on);
  /// English or Hindi, from the next match on.
  static void setCommentary(bool english);

  // The tutorial is off in this version, and its button hidden.
  void StartTutorialButton();
  static void tutorialYes();

  // For developers, behind unmarked places; in the main menu only.
  void cheatModeTapBtn();
  void logging();
  void HandleFpsViewerVisibility();

 private:
  void wake() override;
  void enable() override { generateView(); }
  void disable() override { storeQuality(); }

  bool isOnTheWayToAMatch() const;
  Row& row(std::string_view name) const;
  void offer(std::string_view name, void (Settings::*chosen)(int), int selected);
  void showAsOffered(std::string_view name, int choice, bool isOffered) const;
  void chooseSound(int index) { setSound(index == 1); }
  void chooseReplay(int index);
  void chooseCommentary(int index) { setCommentary(index == 1); }
  void chooseTexture(int index);
  void chooseFrameRate(int index);
  void storeQuality();

  engine::ui::Widget& leftPanelBg = widget<engine::ui::Widget>("leftPanelBg");
  engine::ui::Widget& replayOptionGo = widget<engine::ui::Widget>("replayOption");
  engine::ui::Widget& tutorialOptionsGO = widget<engine::ui::Widget>("tutorialOption");
  engine::ui::Text& ControlText = widget<engine::ui::Text>("controlText");
  engine::ui::Text& controlNote = widget<engine::ui::Text>("controlNote");
  std::vector<engine::ui::Button*> controlButtons = widgets<engine::ui::Button>("control");

  int selectedTextureQuality = 2;
  int selectedFPS = 0;
  /// By a tap, not by showing what is stored.
  bool isGraphicsUpdated = false;
  bool isShowingStored = false;
  int cheatModeTaps = 0;
  int loggingtaps = 0;
};
