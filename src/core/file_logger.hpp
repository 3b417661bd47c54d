#pragma once

#include <string>
#include <string_view>

#include "engine/global.hpp"

namespace HelpersQV::Logging {

/// The testers' log: "TestLogs.txt" in the data folder, which grows from run to run.
class FileLogger {
 public:
  static inline engine::Global<FileLogger> instance;

  FileLogger();

  const std::string path;

  /// A run begins.
  void Init();
  void Log(std::string_view message);
  /// Its time is that of the start, so that a run can be told by it.
  void LogSeparator(std::string_view message = {});
  void AddLine(int numberOfLines = 1);

 private:
  const std::string initText, separatorText;
};

/// Each entry is on the disk as soon as it is written. A failure is told on the console, and the next one tries again.
struct WriteToFile {
  static void CreateFile(const std::string& path, std::string_view initText);
  static void Append(std::string_view text, const std::string& path);
};

}  // namespace HelpersQV::Logging
