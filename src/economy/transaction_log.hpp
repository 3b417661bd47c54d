#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/json.hpp"

/// One player's transaction records that the game's server has not accepted yet, in batches, and the file that keeps
/// them. What a write has missed goes with the next one.
class TransactionLog {
 public:
  using Records = std::vector<engine::json::Value>;
  struct Batch {
    std::string id;
    Records transactions;
    FIELDS(id, transactions)
  };

  /// Reads it; a file that cannot be read is set aside and counts as empty.
  explicit TransactionLog(std::string file);

  /// The file could not be read; told once.
  bool takeLoss() { return std::exchange(lost, false); }
  int count() const;
  /// Those that hold something, oldest first.
  std::vector<Batch> waiting() const;

  /// To the youngest batch, until that holds more than `batchSize`. False where the disk refuses.
  bool append(const Records& records, int batchSize);
  /// From here on records join another batch than those that are being sent.
  void openBatch();
  void strike(const std::vector<std::string>& batchIds);
  /// Takes over all that another log still has, and ends that one.
  void takeOver(TransactionLog& other);
  void end();

 private:
  bool save();

  std::string path;
  std::vector<Batch> batches;
  bool lost = false;
};
