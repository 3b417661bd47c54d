#include "core/debugging/file_logger.hpp"

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>

#include "engine/dates.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "engine/time.hpp"

namespace HelpersQV::Logging {

namespace {

std::string now() { return engine::dates::format(engine::time::localTicks(), "dd/MM/yyyy HH:mm:ss"); }

void write(const std::string& path, std::string_view text, std::ios::openmode how, const char* complaint) {
  std::ofstream file(path, how);
  file << text << '\n' << std::flush;
  if (!file) engine::logError(complaint + std::string(std::strerror(errno)));
}

}  // namespace

FileLogger::FileLogger()
    : path((engine::files::dataFolder() / "TestLogs.txt").string()),
      initText("--- " + now() + " *QV* ------- Initialising Log File -------\nFirst Instance----------\n"),
      separatorText("#SEPARATOR :: " + now() + " ---------------------- ") {}

void FileLogger::Init() {
  if (!engine::files::exists(path)) return WriteToFile::CreateFile(path, initText);
  AddLine();
  LogSeparator("New Game Instance");
}

void FileLogger::Log(std::string_view message) {
  WriteToFile::Append(now() + "  ------ " + std::string(message), path);
}

void FileLogger::LogSeparator(std::string_view message) {
  AddLine();
  WriteToFile::Append(separatorText + std::string(message), path);
  AddLine();
}

void FileLogger::AddLine(int numberOfLines) {
  for (int i = 0; i < numberOfLines; ++i) WriteToFile::Append("\n", path);
}

void WriteToFile::CreateFile(const std::string& path, std::string_view initText) {
  std::error_code error;
  std::filesystem::create_directories(std::filesystem::path(path).parent_path(), error);
  write(path, initText, std::ios::trunc, "Error creating file---- ");
}
void WriteToFile::Append(std::string_view text, const std::string& path) {
  write(path, text, std::ios::app, "Error writing to file ---- ");
}

}  // namespace HelpersQV::Logging
