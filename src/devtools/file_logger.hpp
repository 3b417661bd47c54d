#pragma once

#include <string_view>

namespace HelpersQV::Logging {

/// The testers' log file. Nothing is written yet.
class FileLogger {
 public:
  static FileLogger* instance;

  void Init() {}
  void Log(std::string_view /*message*/) {}
  void LogSeparator(std::string_view /*message*/) {}
};
inline FileLogger* FileLogger::instance = new FileLogger;

}  // namespace HelpersQV::Logging
