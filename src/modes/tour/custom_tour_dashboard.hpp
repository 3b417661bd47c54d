#pragma once

#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

struct CustomSeries;

/// The card of one series on the tour's main screen.
class CustomSeriesItem : public engine::Component {
 public:
  engine::ui::Button& button = dynamic_cast<engine::ui::Button&>(object);

  void setTexts(std::string_view yourTeam, std::string_view oppoTeam, const CustomSeries& cs);
  /// Explains how many tickets the series can bring.
  void OnClickInfo();

 private:
  engine::ui::Text& seriesName = widget<engine::ui::Text>("seriesName");
  engine::ui::Image& trophy = widget<engine::ui::Image>("trophy");
  engine::ui::Text& totalMatches = widget<engine::ui::Text>("totalMatches");
  engine::ui::Text& seriesStatus = widget<engine::ui::Text>("seriesStatus");
  engine::ui::Widget& rewardRow = widget<engine::ui::Widget>("rewardRow");
  engine::ui::Text& Txt_reward = widget<engine::ui::Text>("Txt_reward");
  engine::ui::Text& Txt_tickets = widget<engine::ui::Text>("Txt_tickets");
  engine::ui::Widget& info = widget<engine::ui::Widget>("info");
  engine::ui::Text& Txt_status = widget<engine::ui::Text>("Txt_status");
};

/// The tour's main screen: its two sides and its series.
class CustomTourDashboard : public engine::Component {
 public:
  void showDashboard();

 private:
  void wake() override;
  void onClickSeries(std::size_t index);

  engine::ui::Image& yourteamFlag = widget<engine::ui::Image>("yourteamFlag");
  engine::ui::Image& oppoteamFlag = widget<engine::ui::Image>("oppoteamFlag");
  engine::ui::Text& yourteamName = widget<engine::ui::Text>("yourteamName");
  engine::ui::Text& oppoteamName = widget<engine::ui::Text>("oppoteamName");
  /// The cards, in the order of the tour's series.
  std::vector<engine::ui::Button*> series = widgets<engine::ui::Button>("customSeries");
  engine::ui::Widget& newtourButton = widget<engine::ui::Widget>("newtourButton");
  engine::ui::Widget& deleteTourButton = widget<engine::ui::Widget>("deleteTourButton");
};
