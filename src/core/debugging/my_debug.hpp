#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

enum class ModLog;
namespace engine {
class Object;
}

/// The game's log for developers. Players never see it. Most operations print only while the developers' switch is on
/// ("logging" = "true" in the preferences). Operations with a name of their own belong to one area of the game.
class MyDebug {
 public:
  /// A text, number or bool to print. It is turned into text only if it really is printed.
  class Said {
   public:
    Said() = default;
    Said(const char* text) : value_(std::string_view(text ? text : "")) {}
    Said(std::string_view text) : value_(text) {}
    Said(const std::string& text) : value_(std::string_view(text)) {}
    template <class Number>
      requires std::is_arithmetic_v<Number> || std::is_enum_v<Number>
    Said(Number value) {
      if constexpr (std::is_same_v<Number, bool>)
        value_ = value;
      else if constexpr (std::is_same_v<Number, float>)
        value_ = value;
      else if constexpr (std::is_floating_point_v<Number>)
        value_ = static_cast<double>(value);
      else
        value_ = static_cast<std::int64_t>(value);
    }

    std::string text() const;
    bool isText() const { return std::holds_alternative<std::string_view>(value_); }

   private:
    std::variant<std::string_view, bool, std::int64_t, float, double> value_;
  };

  /// The object that a message is about: a line below the message says where it stands in the scene.
  using Context = const engine::Object*;

  // These always print.
  static void log(Said message, Context context = nullptr);
  static void log2(Said message, Context context = nullptr);
  static void logError(Said message, Context context = nullptr);
  static void logWarning(Said message, Context context = nullptr);
  static void logWarning_tuto(Said message, Context context = nullptr);

  // These print only while the developers' switch is on.
  static void _log(Said message, Said value = {});
  static void _logError(Said message, Said value = {});
  static void _savemodeLog(Said message);
  static void _savemodeLogError(Said message);
  static void _cashModeLog(Said message, Said value = {}, Context context = nullptr);
  static void _cashModeLogError(Said message, Said value = {});
  static void _aLog(Said message, Said value = {});
  static void _aLogError(Said message, Said value = {});
  static void LogButtonClicked(std::string_view ButtonName);
  static void LogModeOpen(std::string_view ModeName);
  static void LogModeClosed(std::string_view ModeName);
  static void LogScreenOpen(std::string_view ScreenName);
  static void LogScreenClosed(std::string_view ScreenName);
  static void LogCz(Said message, Said value = {});
  static void LogCM(Said message, Said value = {}, Said message2 = {}, Said value2 = {});
  static void LogRed(Said message, Said value = {});
  static void LogBlue(Said message, Said value = {});
  static void LogGreen(Said message, Said value = {});
  static void LogMagenta(Said message, Said value = {});
  static void LogFld(Said message, Said value = {});
  static void LogCam(Said message, Said value = {});
  static void LogColor(Said message, std::string_view color);
  static void LogColor(Said message, Said value, std::string_view color);
  static void LogTournament(Said message, std::string_view color);
  static void LogTournament(Said message, Said value, std::string_view color);

  /// Printed while the module's own switch is on.
  static void ModuleLog(ModLog module, std::string_view message);

  // Written to the testers' file, while that is switched on.
  static void FLog(Said message, Said value, bool writeToConsole = true);
  /// Writes a text to the file only, and any other value to the console, too.
  static void FLog(Said message);
  static void FLogError(Said message, Said value = {});
};
