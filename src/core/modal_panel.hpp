#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/widget.hpp"

/// The one dialog of the game. While it shows, further requests are dropped: the first wins. A button closes it and
/// then runs the caller's action. The back key presses the dialog's return button.
///
/// A question ends with the scene that asked it; news stay until they are read.
///
/// Every request answers whether it was accepted. What must be answered is asked inside `whenFree`.
class ModalPanel : public engine::Single<ModalPanel> {
 public:
  using Action = std::function<void()>;
  using Text = std::string_view;
  /// Whether the back key presses the dialog's button; a type of its own, since a text would pass for a plain bool.
  struct BackKey {
    BackKey(std::same_as<bool> auto answer) : works(answer) {}
    bool works;
  };

  static inline engine::Ref<ModalPanel>& modalPanel = instance;
  /// The back key goes on with the steps of a tutorial.
  std::function<bool()> backKeySaysYes;
  /// Made where there is none yet.
  static ModalPanel& Instance();

  bool isShowing() const { return modalPanelObject.isShown(); }
  void ClosePanel();
  /// What it asks, if anything, is settled or has gone; news stay.
  void endQuestion();
  /// Neither this nor the large dialog shows.
  static bool isFree();

  /// Runs `ask` as soon as no dialog shows: for a question that must be answered, since something won or the only way
  /// on would be lost with it. Who waits longest has its turn first; a question whose owner ends is never asked.
  ///
  ///     ModalPanel::whenFree(*this, [this] { ModalPanel::Instance().Choice("SEARCH AGAIN", ...); });
  static void whenFree(engine::Target& owner, Action ask);
  /// The same over a result that has just come: it stands for three seconds before anything lies over it. Who has left
  /// it by then is not asked, unless the question goes on.
  static void whenSeen(engine::Target& result, Action ask, engine::WhenHidden question = engine::WhenHidden::ends);
  /// Tells the only way on: waits its turn, and comes again if anything but its button closes it.
  static void insist(engine::Target& owner, std::string title, std::string statement, Action okEvent,
                     std::string buttonText = "OKAY");

  bool Alert(Text statement, Action okEvent = {}, Text buttonText = "OKAY");
  bool Alert(BackKey willBackKeyWork, Text statement, Action okEvent, Text buttonText = "OKAY");
  bool Alert(BackKey willBackKeyWork, Text title, Text statement, Action okEvent, Text buttonText = "OKAY");
  bool Alert(Text title, Text statement, Action okEvent, Text buttontext = "OKAY");
  bool Alert(Text statement, Action okEvent, Action cancelEvent);
  bool Choice(Text question, Action yesEvent, Action noEvent, Text yesText = "YES", Text noText = "NO",
              Text title = "");
  /// For a way that nobody shall take by chance: the golden button stays, and so does the back key.
  bool Caution(Text question, Text title, Action leave, Text leaveText = "YES", Text stayText = "NO");
  bool Choice(Text question, Text title, Action yesEvent, Action noEvent, Text yesText = "YES", Text noText = "NO");
  bool Choice(Text question, Action yesEvent, Action noEvent, Action cancelEvent, Text yesText = "YES",
              Text noText = "NO", Text cancelText = "CANCEL");
  /// Its button does not close it.
  bool Toast(Text title, Text statement, Action okEvent, Text buttonText = "OKAY");
  /// Replaces whatever shows, and cannot be dismissed.
  void ForcedUpdatePopup(BackKey willBackKeyWork, Text title, Text statement, Action okEvent, Text buttonText = "OKAY");

  void answerBackKey();

  void addYesEvent(Action action) { setAction(yesButton, std::move(action), true); }
  void addNoEvent(Action action) { setAction(noButton, std::move(action), true); }
  void addCancelEvent(Action action) { setAction(cancelButton, std::move(action), true); }

 private:
  void sceneUnloaded(std::string_view scene) override;
  /// False while a dialog shows. All buttons are hidden at first.
  bool open(Text heading, Text statement, BackKey backKey, engine::ui::Button& returnButton);
  void set(Text heading, Text statement, BackKey backKey, engine::ui::Button& returnButton);
  void use(engine::ui::Button& button, Text label, Action action, bool closesFirst = true);
  void setAction(engine::ui::Button& button, Action action, bool closesFirst);

  engine::ui::Widget& modalPanelObject = widget<engine::ui::Widget>("modalPanel");
  engine::ui::Text& title = widget<engine::ui::Text>("title");
  engine::ui::Text& question = widget<engine::ui::Text>("question");
  engine::ui::Button& yesButton = widget<engine::ui::Button>("yes");
  engine::ui::Button& noButton = widget<engine::ui::Button>("no");
  engine::ui::Button& cancelButton = widget<engine::ui::Button>("cancel");
  engine::ui::Button* hardwareReturnButton = &yesButton;
  bool isBackKeyApplicable = true;
};
