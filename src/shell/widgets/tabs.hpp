#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class TabGroup;

/// A tab: a button inside a `TabGroup`, with the panel that it shows.
///
///     <row component="TabGroup">
///       <button id="COINS" style="tabButton" component="TabButton" view="coinsView">Coins</button>
class TabButton : public engine::Component {
 public:
  /// The button's name.
  const std::string& Id() const { return object.name; }
  /// Runs when the tab is tapped, not when code selects it.
  std::function<void(const std::string& id)> OnClickTab;
  engine::Ref<engine::Object> tabView;

 private:
  friend class TabGroup;

  void configure(const engine::Attributes& attributes) override;
  void enable() override;
  void disable() override { btn.pressed.clear(); }
  void tap();

  Button& btn = dynamic_cast<Button&>(object);
};

/// A group of tabs. The selected one shows its view and hides the others'.
class TabGroup : public engine::Component {
 public:
  engine::Ref<TabButton> selectedTab;

  std::vector<TabButton*> tabButtons() const { return object.allBelow<TabButton>(); }
  void OnTabSelected(TabButton& tab);
};

/// A plain strip of tabs: its buttons call `Tapped` with their index.
class Tabs : public engine::Component {
 public:
  Tabs();

  void setText(int index, std::string_view text);
  void Tapped(int index);

 private:
  std::vector<Button*> images;
};
