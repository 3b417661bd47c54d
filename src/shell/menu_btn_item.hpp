#pragma once

#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "engine/ui/theme.hpp"
#include "shell/button_layout.hpp"

/// A mode's button on the main screen. A grey cover says why the mode cannot be played now, and explains it when it is
/// pressed.
class MenuBtnItem : public engine::Component {
 public:
  MenuButtonsName gameMode = MenuButtonsName::None;

  /// False while this version lacks the way to play: nobody answers the button, or the scene behind it is not there.
  bool leadsSomewhere() const;
  /// The large face fills a whole slot.
  void UpdateBtnImage(bool showBig);
  void UpdateIconImage();
  bool ShowNoInternetImg() const;
  bool ShowGuestProfileIcon() const;
  void OnClick();
  /// What the mode pays at most; nothing for an empty text or "0".
  void showTickets(std::string_view tickets);
  void markAsNew(bool isNew) { newBadge.setShown(isNew); }

 private:
  void configure(const engine::Attributes& attributes) override;
  void start() override;

  engine::ui::Button& btnImg = dynamic_cast<engine::ui::Button&>(object);
  engine::ui::Button& grayLayer = widget<engine::ui::Button>("grayLayer");
  engine::ui::Image& icon = widget<engine::ui::Image>("reason");
  engine::ui::Widget& reward = widget<engine::ui::Widget>("reward");
  engine::ui::Widget& newBadge = widget<engine::ui::Widget>("newBadge");
  engine::ui::Text& rewardText = widget<engine::ui::Text>("rewardText");
  const std::string smallImg = btnImg.style()->name;
  /// Where it leads, if it leaves the menu.
  std::string scene;
};
