#include "teams/all_player_data.hpp"

#include "ballplay/bowling_styles.hpp"
#include "core/my_debug.hpp"
#include "engine/log.hpp"
#include "engine/text.hpp"
#include "teams/database_records.hpp"
#include "teams/model_customization_handler_extension.hpp"
#include "teams/model_key_names.hpp"

using namespace Kova::Core::Common;

ENGINE_COMPONENT(AllPlayerData)

engine::Ref<AllPlayerData> AllPlayerData::apd;

namespace {

bool isBlank(std::string_view text) { return engine::text::trimmed(text).empty(); }

bool isPace(BowlingStyle style) {
  return BowlingHelper::IsFastBowler(style) || BowlingHelper::IsMediumPaceBowler(style);
}

std::shared_ptr<PlayerInfo> makeProfile(const PlayerRecord& r) {
  const BowlingStyle style = BowlingHelper::GetBowlingStyle(r.bowlingStyle);
  auto batting = std::make_shared<BattingAbility>(true, 0.6f, 1.0f, 0.1f);
  auto career = std::make_shared<PlayerCareerStats>(
      PlayerCareerStats{r.centuries, r.fifties, r.battingaverage, r.runsscored, r.fivewickethall, r.bowlingaverage});
  // The database keeps turn in fifths of a full one.
  auto bowling = std::make_shared<BowlingAbility>(
      r.minBallSpeed, r.maxBallSpeed, r.turn, r.inSwing, r.outSwing,
      AllPlayerData::GetAllowedBowlingStyles(r.deliveryType, r.bowlingStyle), r.bowlingStyle,
      BowlingHelper::IsSpinBowler(style), BowlingHelper::IsFastBowler(style), BowlingHelper::IsMediumPaceBowler(style),
      r.minTurn / 5, r.maxTurn / 5, PlayerPitching::SetRandom());
  return std::make_shared<PlayerInfo>(
      r.keyname, r.shortname, r.fullname, r.age, r.dobday, r.dobmonth, r.dobyear, r.isrighthanded,
      r.isrighthandedbowler, std::move(batting), std::move(career), r.role, r.country, r.battingSkill, r.bowlingSkill,
      static_cast<float>(r.battingAccuracy), static_cast<float>(r.bowlingAccuracy), static_cast<float>(r.height),
      r.chest, AllPlayerData::GetModelConfigDictionary(r), std::move(bowling));
}

}  // namespace

void AllPlayerData::wake() {
  if (apd) return destroy();
  apd = this;
  object.keepAcrossScenes();
}

void AllPlayerData::Initialize(const std::vector<PlayerRecord>& records) {
  allPlayerInfos.clear();
  allplayerInfo.clear();
  for (const PlayerRecord& record : records) {
    if (record.keyname.empty() || allPlayerInfos.contains(record.keyname)) {
      engine::logWarning("Player without a key of his own: '" + record.keyname + "', " + record.fullname);
      continue;
    }
    allplayerInfo.push_back(allPlayerInfos[record.keyname] = makeProfile(record));
  }
  MyDebug::_log("Initilise Plaeyr Data = ", records.size());

  uneditedAllPlayerInfos = getCopyAllPlayerInfo();
  pvpAllPlayerInfo.clear();
  for (const auto& profile : allplayerInfo) pvpAllPlayerInfo.push_back(uneditedAllPlayerInfos[profile->keyName]);
}

AllPlayerData::Profiles AllPlayerData::getCopyAllPlayerInfo() const {
  Profiles copies;
  for (const auto& profile : allplayerInfo) copies[profile->keyName] = profile->getCopy();
  return copies;
}

PlayerInfo::LookMap AllPlayerData::GetModelConfigDictionary(const PlayerRecord& record) {
  PlayerInfo::LookMap looks;
  const std::pair<const char*, const std::optional<std::string>*> parts[] = {
      {ModelKeyNames::Face, &record.face},
      {ModelKeyNames::arms, &record.body},
      {ModelKeyNames::hands, &record.body},
      {ModelKeyNames::Cap, &record.cap},
      {ModelKeyNames::Sunglasses, &record.sunglasses},
      {ModelKeyNames::Tshirt, &record.tshirt}};
  for (const auto& [part, look] : parts) {
    if (!*look) {
      engine::logError("LOOK CONFIG DATA NOT FOUND FOR " + record.fullname);
      break;
    }
    looks[part] = ModelCustomizationHandlerExtension::Convert2ModelLookConfig(**look);
  }
  return looks;
}

std::vector<BallDelivery> AllPlayerData::GetAllowedBowlingStyles(std::string_view ballString,
                                                                 std::string_view bowlingStyle) {
  if (isBlank(bowlingStyle)) return {};
  if (isPace(BowlingHelper::GetBowlingStyle(bowlingStyle))) ballString = "LC,OC,IS,OS,RS,STR,SL";
  if (isBlank(ballString)) return {};
  std::vector<BallDelivery> deliveries;
  for (const std::string& code : engine::text::split(ballString, ","))
    deliveries.push_back(BowlingHelper::GetBallDelivery(code));
  return deliveries;
}
