#include "core/debugging/my_debug.hpp"

#include "core/debugging/file_logger.hpp"
#include "core/debugging/test_scenarios.hpp"
#include "core/debugging/testing_manager.hpp"
#include "engine/log.hpp"
#include "engine/object.hpp"
#include "engine/text.hpp"

using engine::logError;
using engine::logInfo;
using engine::LogLevel;

namespace {

using Said = MyDebug::Said;

std::string placeOf(const engine::Object& object) {
  return (object.parent() ? placeOf(*object.parent()) + "/" : "") + object.name;
}

void print(LogLevel level, const std::string& text, MyDebug::Context context) {
  engine::log(level, text);
  if (context) engine::log(level, "  at " + placeOf(*context));
}

std::string inColor(std::string_view color, const std::string& text) {
  return "<color=" + std::string(color) + ">" + text + "</color>";
}

/// Logs in bold. The text is only built while the developers' switch is on.
void inBold(std::string_view color, Said message, Said value, std::string_view before = "") {
  if (TestingManager::isLoggingEnable())
    logInfo(inColor(color, "<b>" + std::string(before) + message.text() + value.text() + "</b>"));
}
void info(Said message, Said value = {}) {
  if (TestingManager::isLoggingEnable()) logInfo(message.text() + value.text());
}
void error(Said message, Said value = {}) {
  if (TestingManager::isLoggingEnable()) ::logError(message.text() + value.text());
}
bool writesFile() { return TestScenarios::instance->writingLogFile; }

}  // namespace

std::string MyDebug::Said::text() const {
  struct {
    std::string operator()(std::string_view text) const { return std::string(text); }
    std::string operator()(bool value) const { return value ? "True" : "False"; }
    std::string operator()(std::int64_t value) const { return std::to_string(value); }
    std::string operator()(float value) const { return engine::text::number(value); }
    std::string operator()(double value) const { return engine::text::number(value); }
  } asText;
  return std::visit(asText, value_);
}

void MyDebug::log(Said message, Context context) { print(LogLevel::info, message.text(), context); }
void MyDebug::log2(Said message, Context context) { print(LogLevel::info, message.text(), context); }
void MyDebug::logError(Said message, Context context) { print(LogLevel::error, message.text(), context); }
void MyDebug::logWarning(Said message, Context context) { print(LogLevel::warning, message.text(), context); }
void MyDebug::logWarning_tuto(Said message, Context context) { print(LogLevel::warning, message.text(), context); }

void MyDebug::_log(Said message, Said value) { info(message, value); }
void MyDebug::_logError(Said message, Said value) { error(message, value); }
void MyDebug::_savemodeLog(Said message) { info(message); }
void MyDebug::_savemodeLogError(Said message) { error(message); }
void MyDebug::_cashModeLog(Said message, Said value, Context context) {
  if (TestingManager::isLoggingEnable()) print(LogLevel::info, message.text() + value.text(), context);
}
void MyDebug::_cashModeLogError(Said message, Said value) { info(message, value); }
void MyDebug::_aLog(Said message, Said value) { info(message, value); }
void MyDebug::_aLogError(Said message, Said value) { error(message, value); }

void MyDebug::LogButtonClicked(std::string_view ButtonName) { info("[ButtonClicked]", ButtonName); }
void MyDebug::LogModeOpen(std::string_view ModeName) { info("[ModeOpen]", ModeName); }
void MyDebug::LogModeClosed(std::string_view ModeName) { info("[ModeClosed]", ModeName); }
void MyDebug::LogScreenOpen(std::string_view ScreenName) { info("[ScreenOpen]", ScreenName); }
void MyDebug::LogScreenClosed(std::string_view ScreenName) { info("[ScreenClosed]", ScreenName); }

void MyDebug::LogCz(Said message, Said value) { LogCM(message, value); }
void MyDebug::LogCM(Said message, Said value, Said message2, Said value2) {
  if (TestingManager::isLoggingEnable())
    logInfo(inColor("cyan", message.text() + value.text() + message2.text() + value2.text()));
}
void MyDebug::LogRed(Said message, Said value) { inBold("red", message, value); }
void MyDebug::LogBlue(Said message, Said value) { inBold("red", message, value); }
void MyDebug::LogGreen(Said message, Said value) { inBold("cyan", message, value); }
void MyDebug::LogMagenta(Said message, Said value) { inBold("magenta", message, value); }
void MyDebug::LogFld(Said message, Said value) { inBold("#6833FF", message, value); }
void MyDebug::LogCam(Said message, Said value) { inBold("#111CB2", message, value); }
void MyDebug::LogColor(Said message, std::string_view color) { inBold(color, message, {}, " "); }
void MyDebug::LogColor(Said message, Said value, std::string_view color) { inBold(color, message, value, " "); }
void MyDebug::LogTournament(Said message, std::string_view color) { inBold(color, message, {}, " TRMT :: "); }
void MyDebug::LogTournament(Said message, Said value, std::string_view color) { inBold(color, message, value, " "); }

void MyDebug::ModuleLog(ModLog module, std::string_view message) {
  if (!TestingManager::instance->ModuleLogging[module]) return;
  const std::string name(nameOf(module));
  logInfo(std::string(message) + " : <b>[" + name + "]</b>");
  FLog(std::string(message) + " : " + name);
}

void MyDebug::FLog(Said message, Said value, bool writeToConsole) {
  if (!writesFile()) return;
  const std::string text = message.text() + value.text();
  HelpersQV::Logging::FileLogger::instance->Log(text);
  if (writeToConsole) logInfo(text);
}
void MyDebug::FLog(Said message) { FLog(message, {}, !message.isText()); }
void MyDebug::FLogError(Said message, Said value) {
  if (!writesFile()) return;
  const std::string text = message.text() + value.text();
  HelpersQV::Logging::FileLogger::instance->LogSeparator(text);
  ::logError(text);
}
