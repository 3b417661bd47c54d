#pragma once

#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// Asks the player to rate the game in the store: after a win, and at most once in a run. Thanks for the rating.
class AppRatingHandler : public engine::Single<AppRatingHandler> {
 public:
  /// What has happened to the prompt.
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

/// The dialog where the player gives one to five stars. It appears only where the game has a page in a store, and no
/// more once the player has rated or has pressed "never".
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

  std::vector<Button*> stars = widgets<Button>("star");
  Button& rateButton = widget<Button>("rate");
  int chosen = 0;
};
