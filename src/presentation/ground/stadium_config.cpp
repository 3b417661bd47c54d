#include "presentation/ground/stadium_config.hpp"

#include "engine/files.hpp"

CONFIG(StadiumConfig)

namespace {

StadiumInfo::Records builtInStadiums() {
  return StadiumInfo::initialiAndGetAllStadiums(engine::files::resource("stadiums.json").value_or(""));
}

}  // namespace

StadiumConfig::StadiumConfig() {
  StadiumInfo::allStadiums.clear();
  stadiumConfig = builtInStadiums();
}

void StadiumConfig::changed() {
  std::erase_if(stadiumConfig, [](const auto& stadium) { return !stadium || stadium->id.empty(); });
  if (stadiumConfig.empty()) stadiumConfig = builtInStadiums();
  StadiumInfo::SetAllStadiumConfigs(stadiumConfig);
}
