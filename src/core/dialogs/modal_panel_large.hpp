#pragma once

#include <functional>
#include <string_view>

#include "core/dialogs/modal_panel.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The large dialog, for offers with several lines of text. Unlike the small dialog, it takes a new request while one
/// is open: the new one replaces the old. It closes when its scene ends.
class ModalPanelLarge : public engine::Single<ModalPanelLarge> {
 public:
  using Action = std::function<void()>;
  using Text = std::string_view;
  static constexpr Text baseColor = "162843";

  /// The dialog. Created on the first call.
  static ModalPanelLarge& Instance();
  static bool IsActive() { return instance && instance->panelGO.isShown(); }

  /// Shows two buttons, or one where `cancelEvent` is empty. The back key closes the dialog and runs `backKeyEvent`. If
  /// that is empty, it presses the cancel button. The colours are ignored here and below: the theme has its own.
  void Choice(Text title, Text body, Action okEvent, Action cancelEvent, Action backKeyEvent = {}, Text okText = "OKAY",
              Text cancelText = "CANCEL", bool backKeyApplicable = true, Text okColor = baseColor,
              Text cancelColor = baseColor);
  void Choice(Text title, Text body, Action yesEvent, Action noEvent, Action cancelEvent, Action backKeyEvent,
              Text yesText = "YES", Text noText = "NO", Text cancelText = "CANCEL", bool backKeyApplicable = true,
              Text yesColor = baseColor, Text noColor = baseColor, Text cancelColor = baseColor);
  void Alert(Text title, Text body, Action okEvent, Text okText = "OKAY", bool backKeyApplicable = true,
             Text buttonColor = baseColor);

  /// Gives the buttons their actions. A button without one is hidden.
  void SetButtonActions(Action yesEvent = {}, Action noEvent = {}, Action cancelEvent = {});
  void SetButtonTexts(Text yesText = "", Text noText = "", Text cancelText = "");
  void SetButtonColors(Text /*yesColor*/ = baseColor, Text /*noColor*/ = baseColor, Text /*cancelColor*/ = baseColor) {}
  void AddYesEvent(Action action) { setAction(Btn_yes, std::move(action)); }
  void AddNoEvent(Action action) { setAction(Btn_no, std::move(action)); }
  void AddCancelEvent(Action action) { setAction(Btn_cancel, std::move(action)); }
  void ClosePanel() { panelGO.hide(); }
  void answerBackKey();

 private:
  void wake() override;
  void sceneUnloaded(std::string_view /*scene*/) override { ClosePanel(); }
  void open(Text title, Text body, bool backKeyApplicable, Action backKeyEvent = {});
  void setAction(Button& button, Action action);

  Widget& panelGO = widget<Widget>("panelGO");
  engine::ui::Text& Txt_title = widget<engine::ui::Text>("Txt_title");
  engine::ui::Text& Txt_body = widget<engine::ui::Text>("Txt_body");
  Button& Btn_yes = widget<Button>("Btn_yes");
  Button& Btn_no = widget<Button>("Btn_no");
  Button& Btn_cancel = widget<Button>("Btn_cancel");
  Button* Btn_hardwareReturn = &Btn_yes;
  Action backKeyAction;
  bool isBackKeyApplicable = true;
};

/// Opens the small dialog (`ModalPanel`) even where it is open already: the new request replaces the old one.
class ModalPanelV2 {
 public:
  template <class... Args>
  static bool Alert(Args&&... request) {
    return cleared().Alert(std::forward<Args>(request)...);
  }
  template <class... Args>
  static bool Choice(Args&&... request) {
    return cleared().Choice(std::forward<Args>(request)...);
  }

 private:
  static ModalPanel& cleared() {
    ModalPanel::Instance().ClosePanel();
    return ModalPanel::Instance();
  }
};
using AlertPanel = ModalPanelV2;
