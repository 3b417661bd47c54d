#pragma once

#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

/// Pages with a dot for each, turned by a finger, by buttons or from code. It stands on the element around its `pages`,
/// its `dots` and, where there are any, `leftButton`, `rightButton`, `screenTitle` and `pvpWalkThroughButton`.
class ScrollAutoAdjust : public engine::Single<ScrollAutoAdjust> {
 public:
  /// The page shown, 0 first.
  int onScreen() const { return pages.page(); }
  /// Raised after every drag and every press, also where the page stayed.
  engine::Event<> onDragEndCallback;
  /// The view belongs to the tournament screens.
  bool istournament = false;

  // For buttons.
  void NextScreen() { turn(1); }
  void PreviousScreen() { turn(-1); }
  // For scorecards, which open on the page of the current innings.
  void next() { turn(1); }
  void previous() { turn(-1); }
  void ResetScroll();

 private:
  void configure(const engine::Attributes& attributes) override;
  void wake() override;
  void start() override;
  void turn(int pagesOn);
  void showPage();
  /// The championship names its two pages.
  void showTitle();
  void settle();

  engine::ui::Pager& pages = widget<engine::ui::Pager>("pages");
  std::vector<engine::ui::Widget*> dots = widgets<engine::ui::Widget>("dots");
  engine::Ref<engine::Object> leftButton = object.find("leftButton");
  engine::Ref<engine::Object> rightButton = object.find("rightButton");
  engine::Ref<engine::Object> pvpWalkThroughButton = object.find("pvpWalkThroughButton");
  engine::Ref<engine::ui::Text> screenTitle = dynamic_cast<engine::ui::Text*>(object.find("screenTitle"));
};
