#pragma once

#include <string_view>

#include "engine/global.hpp"

namespace HelpersQV::Logging {

/// The testers' log file. Nothing is written yet.
class FileLogger {
 public:
  static inline engine::Global<FileLogger> instance;

  void Init() {}
  void Log(std::string_view /*message*/) {}
  void LogSeparator(std::string_view /*message*/) {}
};

}  // namespace HelpersQV::Logging
