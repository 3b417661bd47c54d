/*
 * Collects the description of each saved list at program start and hashes them, on first demand,
 * into one digest of the save layout.
 */
#include "match/save_archive.hpp"

#include <set>

#include "engine/crypto.hpp"

namespace {

// A function-local static, so that it exists before the first static initialiser joins a list.
std::vector<std::string (*)()>& lists() {
  static std::vector<std::string (*)()> all;
  return all;
}

std::string digest() {
  std::set<std::string> sorted;  // the order in which lists join is the linker's
  for (const auto describe : lists()) sorted.insert(describe());
  std::string all;
  for (const std::string& list : sorted) all += list + '\n';
  return engine::crypto::hex(engine::crypto::sha256(all));
}

}  // namespace

bool SaveArchive::join(Description list) {
  lists().push_back(list);
  return true;
}

const std::string& SaveArchive::shape() {
  static const std::string ofThisGame = digest();
  return ofThisGame;
}
