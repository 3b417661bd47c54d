#pragma once

#include <array>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class HorizontalButtonsLayout;

/// What a new tour is made of: a switch and a row of lengths for each format, and the tickets that can be won.
class CustomTourSeriesSettings : public engine::Component {
 public:
  /// Offers what the configuration has; Tests only where both sides play them.
  void generateView();
  /// Of all chosen series, without a lost match.
  int tickets() const;
  /// Creates the tour; nothing where no format is on.
  void setupSeries() const;
  void explainTickets();

 private:
  static constexpr int kFormats = 3;

  struct Choice {
    /// The position among the lengths; -1 while the format is off.
    int index = 0;
    /// For when it is on again.
    int previous = 0;
  };

  void wake() override;
  void switchFormat(std::size_t format, bool isOn);
  void TotalMatchesAndTicketsCalculation();
  int matchesOf(std::size_t format) const;
  HorizontalButtonsLayout& layoutOf(std::size_t format) const;

  std::array<Choice, kFormats> choices;
  std::vector<engine::ui::Toggle*> toggles = widgets<engine::ui::Toggle>("formatToggle");
  std::vector<engine::ui::Widget*> layouts = widgets<engine::ui::Widget>("lengths");
  engine::ui::Text& testMatchAvailabilityMessage = widget<engine::ui::Text>("testMatchAvailabilityMessage");
  engine::ui::Text& ticketValue = widget<engine::ui::Text>("ticketValue");
};
