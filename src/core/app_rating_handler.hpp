#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// Asks for a store rating after a win, once in a run, and thanks for it.
class AppRatingHandler : public engine::Single<AppRatingHandler> {
 public:
  /// What the prompt tells.
  enum class Interaction { none, opened, later, lowRating, highRating };

  bool isRatingPopupVisible = false;

  void ShowRatePopup();
  bool NeedToShowRatePopup() const { return GetRatingPref() == 0; }
  void SetRatingPref(int val);
  int GetRatingPref() const;
  void resetAllPrefs();
  void OnPopupInteraction(bool isVisible, Interaction state);

 private:
  void wake() override;
};

/// The prompt: one to five stars. It shows only where the game has a page in a store, and until the player has rated it
/// or wants to hear no more of it.
class RatingPrompt : public engine::Component {
 public:
  static void request();

  void choose(int stars);
  void rate();
  void later();
  void never();

 private:
  void wake() override { rateButton.interactable = false; }
  void close(AppRatingHandler::Interaction answer);

  std::vector<engine::ui::Button*> stars = widgets<engine::ui::Button>("star");
  engine::ui::Button& rateButton = widget<engine::ui::Button>("rate");
  int chosen = 0;
};
