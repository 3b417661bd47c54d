#pragma once

#include <functional>
#include <string_view>

namespace engine {

enum class LogLevel { info, warning, error };

/// One line on the console. Tokens, PINs and request bodies do not belong here.
void log(LogLevel level, std::string_view text);
inline void logInfo(std::string_view text) { log(LogLevel::info, text); }
inline void logWarning(std::string_view text) { log(LogLevel::warning, text); }
inline void logError(std::string_view text) { log(LogLevel::error, text); }

/// Sees every line before it is printed; tests listen here.
extern std::function<void(LogLevel, std::string_view)> onLog;
/// Whether lines reach the console.
extern bool logPrints;

}  // namespace engine
