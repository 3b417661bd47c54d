#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/json.hpp"

/// The transaction records of one player that the game's server has not accepted yet, in batches. They are stored in a
/// file. If a write fails, the next one catches up.
class TransactionLog {
 public:
  using Records = std::vector<engine::json::Value>;
  struct Batch {
    std::string id;
    Records transactions;
    FIELDS(id, transactions)
  };

  /// Reads the file. One that cannot be read is set aside, and the log begins empty.
  explicit TransactionLog(std::string file);

  /// Returns true once where the file could not be read.
  bool takeLoss() { return std::exchange(lost, false); }
  int count() const;
  /// All batches that are not empty, the oldest first.
  std::vector<Batch> waiting() const;

  /// Adds records to the newest batch. Once that has more than `batchSize` records, a new one begins. Returns false
  /// where the disk refuses.
  bool append(const Records& records, int batchSize);
  /// Begins a new batch. Called before a sync, so that new records do not join the batches that are being sent.
  void openBatch();
  void strike(const std::vector<std::string>& batchIds);
  /// Takes over all records of another log and empties that one.
  void takeOver(TransactionLog& other);
  void end();

 private:
  bool save();

  std::string path;
  std::vector<Batch> batches;
  bool lost = false;
};
