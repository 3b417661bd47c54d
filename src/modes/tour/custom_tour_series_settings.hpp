#pragma once

#include <array>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

class HorizontalButtonsLayout;

/// The screen on which a new tour is put together: each format can be switched on or off, and has a choice of lengths.
/// Shows the tickets that can be won.
class CustomTourSeriesSettings : public engine::Component {
 public:
  /// Fills in the lengths from the configuration. Tests are offered only if both sides play them.
  void generateView();
  /// Tickets for winning all chosen series without losing a match.
  int tickets() const;
  /// Creates the tour. Does nothing if no format is switched on.
  void setupSeries() const;
  void explainTickets();

 private:
  static constexpr int kFormats = 3;

  struct Choice {
    /// Index of the chosen length; -1 while the format is switched off.
    int index = 0;
    /// The last `index` other than -1, for when the format is switched on again.
    int previous = 0;
  };

  void wake() override;
  void switchFormat(std::size_t format, bool isOn);
  void TotalMatchesAndTicketsCalculation();
  int matchesOf(std::size_t format) const;
  HorizontalButtonsLayout& layoutOf(std::size_t format) const;

  std::array<Choice, kFormats> choices;
  std::vector<engine::ui::Toggle*> toggles = widgets<engine::ui::Toggle>("formatToggle");
  std::vector<Widget*> layouts = widgets<Widget>("lengths");
  Text& testMatchAvailabilityMessage = widget<Text>("testMatchAvailabilityMessage");
  Text& ticketValue = widget<Text>("ticketValue");
};
