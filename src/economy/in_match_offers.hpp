#pragma once

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/time.hpp"
#include "engine/ui/widget.hpp"

// What a video earns in the middle of a match. How often stands in the match's `RewardedVideoPowers`.

/// An offer that opens with every block of overs, and stays open until it is taken.
class OfferOfOvers : public engine::Component {
 public:
  virtual void Reset() = 0;

 protected:
  void start() override { Reset(); }
  /// Before each delivery. `isPending` is the match's own flag; it changes only while the user may take the offer.
  void check(int offersInMatch, bool isForUser, bool& isPending);
  /// Shows the video; tells the player where there is none.
  static void earn(const char* spot, const std::function<void()>& earned);

 private:
  /// Counted from 1.
  int previousOver = 1;
};

/// The user bats: the computer's next delivery is a no-ball.
class ForcedFreeHit : public engine::Single<ForcedFreeHit, OfferOfOvers> {
 public:
  static inline engine::Ref<ForcedFreeHit>& FFH = instance;

  void ShowFreeHitButton();
  void HideFreeHitButton();
  void FreeHitButton();
  void Reset() override { HideFreeHitButton(); }

 private:
  void update() override;

  /// Out of sight while a cutscene has the picture.
  engine::Object& offers = anchor("offers");
  engine::ui::Widget& FreeHitPanel = widget<engine::ui::Widget>("FreeHitPanel");
  /// In a Test, where nothing follows a no-ball.
  engine::ui::Widget& ForceNoBallPanel = widget<engine::ui::Widget>("ForceNoBallPanel");
};

/// The user bowls: for the rest of the over he cannot bowl too fast.
class ForcedPerfectOver : public engine::Single<ForcedPerfectOver, OfferOfOvers> {
 public:
  static inline engine::Ref<ForcedPerfectOver>& FPO = instance;

  void ShowPerfectOverPanel();
  void HidePerfectOverPanel();
  void PerfectOverButton();
  void Reset() override { HidePerfectOverPanel(); }

 private:
  engine::ui::Widget& PerfectOverPanel = widget<engine::ui::Widget>("PerfectOverPanel");
  engine::ui::Widget& PerfectOverPanelJoystick = widget<engine::ui::Widget>("PerfectOverPanelJoystick");
};

/// Offers to save a batsman of the user who is out. The umpire waits for the answer.
class ReverseDismissalScreen : public engine::Single<ReverseDismissalScreen> {
 public:
  bool isVisible = false;

  static bool canUserSaveWickets();
  void show();
  void hide();
  void saveWicketButton();
  void backButton() { hide(); }

 private:
  void wake() override;
  void callback_rewardedSaveWicket();

  engine::ui::Widget& parentPanel = widget<engine::ui::Widget>("saveWicketPanel");
  engine::ui::Text& message = widget<engine::ui::Text>("saveWicketMessage");
  engine::time::Hold time;
};
