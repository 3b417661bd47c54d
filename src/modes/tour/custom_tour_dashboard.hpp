#pragma once

#include <string_view>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

struct CustomSeries;

/// The card of one series on the tour's main screen.
class CustomSeriesItem : public engine::Component {
 public:
  Button& button = dynamic_cast<Button&>(object);

  void setTexts(std::string_view yourTeam, std::string_view oppoTeam, const CustomSeries& cs);
  /// Explains how many tickets the series can bring.
  void OnClickInfo();

 private:
  Text& seriesName = widget<Text>("seriesName");
  Image& trophy = widget<Image>("trophy");
  Text& totalMatches = widget<Text>("totalMatches");
  Text& seriesStatus = widget<Text>("seriesStatus");
  Widget& rewardRow = widget<Widget>("rewardRow");
  Text& Txt_reward = widget<Text>("Txt_reward");
  Text& Txt_tickets = widget<Text>("Txt_tickets");
  Widget& info = widget<Widget>("info");
  Text& Txt_status = widget<Text>("Txt_status");
};

/// The tour's main screen: its two sides and its series.
class CustomTourDashboard : public engine::Component {
 public:
  void showDashboard();

 private:
  void wake() override;
  void onClickSeries(std::size_t index);

  Image& yourteamFlag = widget<Image>("yourteamFlag");
  Image& oppoteamFlag = widget<Image>("oppoteamFlag");
  Text& yourteamName = widget<Text>("yourteamName");
  Text& oppoteamName = widget<Text>("oppoteamName");
  /// The cards, in the order of the tour's series.
  std::vector<Button*> series = widgets<Button>("customSeries");
  Widget& newtourButton = widget<Widget>("newtourButton");
  Widget& deleteTourButton = widget<Widget>("deleteTourButton");
};
