#include "economy/payments/transaction_log.hpp"

#include <algorithm>

#include "core/my_binary.hpp"
#include "engine/crypto.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"

namespace {
constexpr const char* kTransactions = "transactions";
}

TransactionLog::TransactionLog(std::string file) : path(std::move(file)) {
  if (!MyBinary::Exists(path)) return;
  if (auto kept = MyBinary::Load<std::vector<Batch>>(path, kTransactions))
    batches = std::move(*kept);
  else
    lost = true;
}

int TransactionLog::count() const {
  std::size_t records = 0;
  for (const Batch& batch : batches) records += batch.transactions.size();
  return static_cast<int>(records);
}

std::vector<TransactionLog::Batch> TransactionLog::waiting() const {
  std::vector<Batch> filled;
  std::ranges::copy_if(batches, std::back_inserter(filled), [](auto& batch) { return !batch.transactions.empty(); });
  return filled;
}

bool TransactionLog::append(const Records& records, int batchSize) {
  if (batches.empty() || std::cmp_greater(batches.back().transactions.size(), batchSize)) openBatch();
  Records& open = batches.back().transactions;
  open.insert(open.end(), records.begin(), records.end());
  return save();
}

void TransactionLog::openBatch() {
  if (batches.empty() || !batches.back().transactions.empty()) batches.push_back({engine::crypto::guid(), {}});
}

void TransactionLog::strike(const std::vector<std::string>& batchIds) {
  std::erase_if(batches, [&](const Batch& batch) { return std::ranges::find(batchIds, batch.id) != batchIds.end(); });
  save();
}

void TransactionLog::takeOver(TransactionLog& other) {
  const std::vector<Batch> rest = other.waiting();
  batches.insert(batches.end(), rest.begin(), rest.end());
  if (save()) other.end();
}

void TransactionLog::end() {
  batches.clear();
  MyBinary::Remove(path);
}

bool TransactionLog::save() {
  const engine::preferences::Together withThePurse;
  const bool isWritten = MyBinary::Save(path, kTransactions, batches);
  if (!isWritten) engine::logError("The transactions could not be written");
  return isWritten;
}
