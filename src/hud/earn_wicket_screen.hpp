#pragma once

#include <functional>

#include "engine/single.hpp"
#include "engine/time.hpp"
#include "engine/ui/widget.hpp"

/// Tells the user why there was no video, and calls `closed` when he closes the message.
void alertForNoVideo(const std::function<void()>& closed);

/// Offers the user's side another wicket, for a video, when it has lost its last one. The umpire waits for the answer.
class EarnWicketScreen : public engine::Single<EarnWicketScreen> {
 public:
  bool isVisible = false;

  bool canUserEarnWickets() const;
  void show();
  void hide();
  void earnWicketButton();
  void backButton() { hide(); }

 private:
  void wake() override;
  void reward();

  engine::ui::Widget& parentPanel = widget<engine::ui::Widget>("parentPanel");
  engine::ui::Text& message = widget<engine::ui::Text>("message");
  engine::time::Hold time;
};
