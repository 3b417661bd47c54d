#pragma once

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/ordered_map.hpp"

/// One analytics event while it is put together.
class AnalyticsEvent {
 public:
  using Text = std::string_view;

  /// A row of the table of events. It is given by the event's name; one that the table lacks does not compile.
  struct Kind;
  struct Name {
    consteval Name(const char* name);
    const Kind* kind;
  };
  struct Parameter {
    Parameter(const char* name, Text value) : name(name), value(value) {}
    Parameter(const char* name, std::int64_t value) : name(name), value(std::to_string(value)) {}
    const char* name;
    std::string value;
  };

  /// Builds, sends and logs one. Whatever goes wrong stays here.
  static void report(Name name, const std::function<void(AnalyticsEvent&)>& fill);

  AnalyticsEvent& operator()(std::initializer_list<Parameter> added);
  AnalyticsEvent& operator()(const char* name, auto value) { return (*this)({{name, value}}); }
  /// Left out where there is no text.
  AnalyticsEvent& given(const char* name, Text value) { return value.empty() ? *this : (*this)(name, value); }
  /// Says so where this device has never sent an event of this kind.
  AnalyticsEvent& markFirstTime();
  /// What is added after this reaches only the developers' log.
  void send();

  // Values that many events share.
  static Text yesNo(bool yes) { return yes ? "Yes" : "No"; }
  static Text trueFalse(bool value) { return value ? "True" : "False"; }
  static Text connection();
  static Text userType();
  static Text isLocalConfig();

 private:
  explicit AnalyticsEvent(const Kind& kind) : kind_(kind) {}

  const Kind& kind_;
  engine::OrderedMap<std::string, std::string> parameters_;
  bool sent_ = false;
};

struct AnalyticsEvent::Kind {
  /// How the log's line about a failure is written.
  enum Form { bold, plain, unclosed };
  /// Who puts "app_version".
  enum Version { first, own };

  Text name;
  Form form;
  /// In that line; the name where it is empty.
  Text label = {};
  Version version = first;
  /// The preference that is 1 until the first one has been sent.
  const char* firstTimeKey = nullptr;
  bool waitsForTutorial = false;

  static const Kind all[];
};

// clang-format off
inline constexpr AnalyticsEvent::Kind AnalyticsEvent::Kind::all[] = {
    {"Start_Session",           bold,     "Start_session"},
    {"End_Session",             bold},
    {"Match_start",             bold,     "TDMatch_Start",        own,   "First_Mathc_Start",      true},
    {"Match_End",               bold,     "TMatch_End",           first, "First_Mathc_End",        true},
    {"Pause",                   bold,     "PauseEvent"},
    {"Test_Match_start",        bold,     "Test match start",     first, "first_Test_Match_Start", true},
    {"Test_Match_Inning",       bold,     {},                     first, "first_Test_Match_Inning"},
    {"Test_Match_End",          bold,     {},                     first, "Test_First_Match_End",   true},
    {"Fielding",                plain},
    {"Splash_Screen",           bold},
    {"Google_play_services",    bold,     "Googleplay services"},
    {"Tutorial",                bold},
    {"Homescreen",              bold,     "Home_Screen",          first, "TDFirstHomescreen"},
    {"Game_Settings",           plain},
    {"Stadium_Screen",          unclosed, "Stadium_Screen_Event", own},
    {"Ads_Event",               bold,     {},                     own},
    {"Economy_Store",           bold,     "Store_Screen"},
    {"Economy_Resources",       bold},
    {"Tournament_Start",        bold},
    {"Tournament_End",          bold},
    {"Custom_Tour_Start",       bold},
    {"Custom_Tour_End",         bold},
    {"KovaCareer_FTUE",         plain},
    {"KovaCareer_TeamCreation", plain},
    {"KovaCareer_CardUpgrade",  plain},
    {"KovaCareer_Bagdrop",      plain},
    {"ZCL_Homescreen",          plain,    {},                     first, "TDFirstZCLHomescreen"},
    {"ZCL_Lock_Usage",          plain,    {},                     first, "TDFirstZCLLockPanel"},
    {"ZCL_Wallet",              plain},
    {"ZCL_Wallet_PIN_Check",    plain},
    {"ZCL_Wallet_Withdrawal",   plain},
    {"ZCL_Referral_Sent",       plain},
    {"Social_Sharing",          plain},
    {"Review_Rating",           plain},
    {"Failure_Detection",       plain},
    {"Auction_Resume",          plain},
    {"Auction_Center",          plain},
    {"Auction_End",             plain},
    {"Auction_Pause",           plain},
    {"Mp_Matchmaking",          plain},
    {"Mp_Menuscreen",           plain},
    {"Mp_Homescreen",           plain},
    {"Mp_Cutscene",             plain},
    {"Mp_Connection",           plain},
};
// clang-format on

consteval AnalyticsEvent::Name::Name(const char* name) : kind(Kind::all) {
  while (kind->name != name) ++kind;
}
