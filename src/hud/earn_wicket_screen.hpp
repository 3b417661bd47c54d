#pragma once

#include <functional>
#include <string_view>

#include "engine/single.hpp"
#include "engine/time.hpp"
#include "engine/ui/widget.hpp"

/// Tells the user why there was no video, and calls `closed` when he closes the message.
void alertForNoVideo(const std::function<void()>& closed);

/// Asks the user whether he wants a wicket for a video. The match stands still, and the umpire waits for the answer.
class WicketOffer : public engine::Component {
 public:
  bool isVisible = false;

  void hide();
  void backButton() { hide(); }

 protected:
  void ask(std::string_view question);
  /// Shows the video, and then calls `earned`. Without one the question stays open.
  void watchVideo(std::string_view spot, const std::function<void()>& earned);

 private:
  void wake() override { parentPanel.hide(); }

  engine::ui::Widget& parentPanel = widget<engine::ui::Widget>("parentPanel");
  engine::ui::Text& message = widget<engine::ui::Text>("message");
  engine::time::Hold time;
};

/// Offers the user's side another wicket when it has lost its last one.
class EarnWicketScreen : public engine::Single<EarnWicketScreen, WicketOffer> {
 public:
  bool canUserEarnWickets() const;
  void show() { ask("Want another wicket to continue match?"); }
  void earnWicketButton();

 private:
  void reward();
};
