#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A file that only grows, record by record, for what is saved with every ball. Each record carries its length and a
/// checksum; a tail that was torn by a crash is dropped when the file is opened. What was appended survives a killed
/// game at once, and a power cut after a second at most: a thread of its own flushes it.
class RecordLog {
 public:
  /// Reads the complete records of a file without changing it, because another game may be writing it.
  static std::vector<std::string> read(const std::filesystem::path& path);

  /// Reads what is there; `records` has it.
  explicit RecordLog(std::filesystem::path path);
  ~RecordLog();
  RecordLog(RecordLog&&) noexcept;
  RecordLog& operator=(RecordLog&&) noexcept;

  const std::vector<std::string>& records() const;
  /// Adds a record. False if the disk refuses; the file then keeps its complete records.
  bool append(std::string_view record);
  /// Replaces all records by one that means the same. Nobody waits for it: the file is made anew beside the old one,
  /// which grows on until then.
  void condense(std::string record);
  /// Replaces all records by one that means something else. It is on the disk when this returns; false when the disk
  /// refuses it, and the old ones stay.
  bool replace(std::string_view record);
  /// Closes and deletes the file; the log is of no use after it.
  void erase();

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
