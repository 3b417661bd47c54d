#include "engine/log.hpp"

#include <cstdio>

namespace engine {

std::function<void(LogLevel, std::string_view)> onLog;
bool logPrints = true;

void log(LogLevel level, std::string_view text) {
  if (onLog) onLog(level, text);
  if (!logPrints) return;
  std::FILE* out = level == LogLevel::info ? stdout : stderr;
  const char* mark = level == LogLevel::error ? "error: " : level == LogLevel::warning ? "warning: " : "";
  std::fprintf(out, "%s%.*s\n", mark, static_cast<int>(text.size()), text.data());
}

}  // namespace engine
