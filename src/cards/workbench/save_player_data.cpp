#include "cards/workbench/save_player_data.hpp"

#include <algorithm>
#include <filesystem>

#include "core/player/game_profile_manager.hpp"
#include "engine/files.hpp"
#include "engine/log.hpp"
#include "engine/preferences.hpp"
#include "engine/text.hpp"

namespace files = engine::files;
namespace text = engine::text;

namespace {

constexpr const char* kEndOfRecord = "~";

std::filesystem::path fileOf(SavePlayerData::typeXi type) {
  return files::dataFolder() / (files::safeName(GameProfileManager::currentUserId()) +
                                (type == SavePlayerData::typeXi::Cards ? "_allcards.txt" : "_playingXi.txt"));
}

std::string captainKey() { return "xiCaptain_" + GameProfileManager::currentUserId(); }

struct Content {
  std::vector<PlayerDataForCards> cards;
  int damaged = 0;
};
Content contentOf(const std::filesystem::path& file) {
  Content content;
  for (const std::string& piece : text::split(files::read(file).value_or(""), kEndOfRecord)) {
    const std::string record = text::trimmed(piece);
    if (record.empty()) continue;
    auto card = PlayerDataForCards::read(record);
    if (card && std::ranges::count(content.cards, card->playerName, &PlayerDataForCards::playerName) == 0)
      content.cards.push_back(std::move(*card));
    else
      ++content.damaged;
  }
  return content;
}

}  // namespace

std::vector<PlayerDataForCards> SavePlayerData::GetData(typeXi type) {
  const auto file = fileOf(type);
  Content content = contentOf(file);
  if (content.damaged > 0)
    engine::logWarning(std::to_string(content.damaged) + " damaged records are left out of " + file.string());
  return std::move(content.cards);
}

bool SavePlayerData::SaveData(const std::vector<PlayerDataForCards>& cards, typeXi type) {
  std::string all;
  for (const PlayerDataForCards& card : cards) all += card.record() + kEndOfRecord;
  all += "\n";
  const auto file = fileOf(type);
  if (contentOf(file).damaged == 0) return files::write(file, all);
  const std::filesystem::path mended = file.string() + ".mended";
  return files::write(mended, all) && files::setAside(file, mended);
}

std::string SavePlayerData::captain() { return engine::preferences::getText(captainKey()); }
void SavePlayerData::keepCaptain(const std::string& playerName) { engine::preferences::set(captainKey(), playerName); }
