#include "match/saves/save_archive.hpp"

#include <algorithm>
#include <set>

#include "engine/crypto.hpp"
#include "engine/look_up.hpp"
#include "engine/text.hpp"

namespace {

std::vector<std::string (*)(bool)>& lists() {
  static std::vector<std::string (*)(bool)> all;
  return all;
}

std::string digest(bool ofLast) {
  std::set<std::string> sorted;  // the order in which lists join is the linker's
  for (const auto describe : lists()) sorted.insert(describe(ofLast));
  sorted.erase("");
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
  static const std::string ofThisVersion = digest(false);
  return ofThisVersion;
}

const std::string& SaveArchive::lastShape() {
  static const std::string ofLastVersion = digest(true);
  return ofLastVersion;
}

void SaveArchive::expect(const std::string& shape) {
  ofLast_ = shape != SaveArchive::shape();
  if (ofLast_ && shape != lastShape()) throw std::runtime_error("a saved match has other fields");
}

std::vector<bool> SaveArchive::newAmong(std::string_view fields, std::string_view newOnes) {
  const auto names = engine::text::split(newOnes, ", ");
  return engine::eachOf(engine::text::split(fields, ", "),
                        [&](const std::string& field) { return std::ranges::count(names, field) > 0; });
}

std::string SaveArchive::withoutNew(std::string_view fields, std::string_view newOnes, std::vector<std::string> types) {
  const auto names = engine::text::split(fields, ", ");
  const auto isNew = newAmong(fields, newOnes);
  std::string keptNames, keptTypes;
  for (std::size_t i = 0; i < names.size(); ++i) {
    if (isNew[i]) continue;
    keptNames += (keptNames.empty() ? "" : ", ") + names[i];
    keptTypes += types[i] + ' ';
  }
  return keptNames + ": " + keptTypes;
}
