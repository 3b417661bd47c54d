#include "modes/tournament/formats/tournament_creator.hpp"

#include <algorithm>

#include "core/debugging/my_debug.hpp"
#include "modes/tournament/formats/tournament_format.hpp"
#include "modes/tournament/tournament_config.hpp"

namespace json = engine::json;

namespace Kova::Tournament {

namespace {

constexpr std::string_view kLibrary = "Kova.Tournament", kType = "$type", kValues = "$values";
constexpr std::string_view kNone = "TournamentBase";

/// The type that the save names for each list and record, by the member that holds it.
constexpr struct {
  std::string_view member, type;
} kMembers[] = {
    {"tournamentMatches", "TournamentMatches"},
    {"MatchesData", "TournamentSingleMatchData"},
    {"currentPointsTable", "PointsTableData"},
    {"PointsTable", "PointsTableSingleData"},
};

std::string_view typeBelow(std::string_view member) {
  const auto* found = std::ranges::find(kMembers, member, [](const auto& row) { return row.member; });
  return found == std::end(kMembers) ? "" : found->type;
}

std::string tagOf(std::string_view type) {
  return std::string(kLibrary) + "." + std::string(type) + ", " + std::string(kLibrary);
}

json::Value tagged(const json::Value& plain, std::string_view type) {
  if (!plain.isObject() && !plain.isList()) return plain;
  json::Value out = json::Value::object();
  if (plain.isObject()) {
    out.add(std::string(kType), tagOf(type));
    for (std::size_t i = 0; i < plain.items().size(); ++i)
      out.add(plain.keys()[i], tagged(plain.items()[i], typeBelow(plain.keys()[i])));
    return out;
  }
  out.add(std::string(kType), "List<" + (type.empty() ? "value" : tagOf(type)) + ">");
  json::Value values = json::Value::list();
  for (const json::Value& item : plain.items()) values.push(tagged(item, type));
  out.add(std::string(kValues), std::move(values));
  return out;
}

json::Value untagged(const json::Value& from) {
  if (from.isObject() && !from.has(kValues)) {
    json::Value out = json::Value::object();
    for (std::size_t i = 0; i < from.items().size(); ++i)
      if (from.keys()[i] != kType) out.add(from.keys()[i], untagged(from.items()[i]));
    return out;
  }
  const json::Value& list = from.isObject() ? from[kValues] : from;
  if (!list.isList()) return from;
  json::Value out = json::Value::list();
  for (const json::Value& item : list.items()) out.push(untagged(item));
  return out;
}

/// The class in a type's name: "AsianCup" in "Kova.Tournament.AsianCup, Kova.Tournament".
std::string_view classNameOf(std::string_view tag) {
  const std::size_t begin = kLibrary.size() + 1, end = tag.find(',');
  return end == tag.npos || end < begin ? "" : tag.substr(begin, end - begin);
}

}  // namespace

std::unique_ptr<TournamentBase> TournamentCreator::CreateTournamentInstance(const TournamentConfig& config) {
  if (const auto* format = TournamentFormat::fromDisplayName(config.name)) return Create(*format, config);
  MyDebug::logError("Tournament doesn't exist");
  return nullptr;
}

std::unique_ptr<TournamentBase> TournamentCreator::Create(const TournamentFormat& format,
                                                          const TournamentConfig& config) {
  auto made = std::make_unique<TournamentBase>(format, config.name, config.teamsName);
  made->tournamentDescription = config.description;
  made->pairMatchCount = config.pairMatchCount;
  made->tournamentType = config.type;
  made->oversLimit = config.overLimit;
  made->tourPlayAgainCount = config.tourPlayAgainCount;
  made->currentStage = 1;
  made->RefreshPointsTable();
  return made;
}

std::string TournamentCreator::SaveCurrentTournament(const TournamentBase& currentTournament) {
  const TournamentFormat* format = currentTournament.format;
  json::Value plain = json::valueOf(currentTournament);
  const bool hasGroups = currentTournament.noOfGroups == 2;
  for (const char* key : {"teamListA", "teamListB"})
    if (!hasGroups) plain.erase(key);
  if (hasGroups) plain.erase("groupMatchesCount");
  return tagged(plain, format ? format->className : kNone).write(2);
}

std::unique_ptr<TournamentBase> TournamentCreator::LoadSavedTournament(std::string_view data) {
  const auto saved = json::parse(data);
  const std::string tag = saved ? (*saved)[kType].asText() : "";
  const std::string_view name = classNameOf(tag);
  auto loaded = std::make_unique<TournamentBase>();
  if (tag != tagOf(name) || !json::readValue(untagged(*saved), *loaded)) return nullptr;
  if (name == kNone) return loaded;
  const TournamentFormat* format = TournamentFormat::fromClassName(name);
  return format && loaded->resume(*format) ? std::move(loaded) : nullptr;
}

}  // namespace Kova::Tournament
