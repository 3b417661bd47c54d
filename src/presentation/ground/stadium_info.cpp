#include "presentation/ground/stadium_info.hpp"

#include "engine/log.hpp"

engine::OrderedMap<std::string, std::shared_ptr<StadiumInfo>> StadiumInfo::allStadiums;

std::string_view StadiumInfo::currentId(std::string_view id) {
  if (id == "std_zid") return kQuenholt;
  if (id == "std_eden") return kSoldra;
  return id;
}

void StadiumInfo::SetAllStadiumConfigs(Records& records) {
  const auto before = std::exchange(allStadiums, {});
  for (auto& record : records) {
    record->id = std::string(currentId(record->id));
    if (const auto* known = before.find(record->id); known && *known != record) {
      record->isDownloadInProgress = (*known)->isDownloadInProgress;
      record->isStadiumAssetAssigned = (*known)->isStadiumAssetAssigned;
      **known = *record;
      record = *known;
    }
    allStadiums[record->id] = record;
  }
}

std::shared_ptr<StadiumInfo> StadiumInfo::GetStadiumFromKey(std::string_view key) {
  const auto* found = allStadiums.find(std::string(currentId(key)));
  return found ? *found : std::make_shared<StadiumInfo>();
}

StadiumInfo::Records StadiumInfo::initialiAndGetAllStadiums(std::string_view text) {
  Records records;
  if (!engine::json::read(records, text)) engine::logError("The list of stadiums cannot be read");
  SetAllStadiumConfigs(records);
  return records;
}
