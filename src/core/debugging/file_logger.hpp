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

  /// Writes the heading of a new run.
  void Init();
  void Log(std::string_view message);
  /// Writes a line that separates entries. It shows the time at which the game started, so that all separators of one
  /// run look alike.
  void LogSeparator(std::string_view message = {});
  void AddLine(int numberOfLines = 1);

 private:
  const std::string initText, separatorText;
};

/// Writes texts to a file. Each one is on the disk as soon as the call returns. A failure is reported on the console,
/// and the next call tries again.
struct WriteToFile {
  static void CreateFile(const std::string& path, std::string_view initText);
  static void Append(std::string_view text, const std::string& path);
};

}  // namespace HelpersQV::Logging
