#include "multiplayer/mp_player_object.hpp"

#include <algorithm>
#include <functional>

#include "engine/log.hpp"
#include "engine/text.hpp"
#include "multiplayer/mp_manager.hpp"
#include "teams/rivals.hpp"

namespace Kova::Multiplayer {

namespace {

constexpr int kLettersKept = 32, kLettersShown = 16;

/// A name as it may be shown: limited in length, and on one line, whatever the other device sends.
std::string nameFrom(std::string_view text) {
  std::string name = engine::text::firstLetters(text, kLettersKept);
  std::ranges::replace_if(name, [](unsigned char letter) { return letter < ' '; }, ' ');
  return name;
}

bool isPicture(std::string_view name) {
  return std::ranges::find(allRivals(), name, &Rival::picture) != allRivals().end();
}

}  // namespace

MPPlayerBase::MPPlayerBase(std::string_view name, std::string userId, std::string_view avatar)
    : Name(nameFrom(name)),
      UserId(std::move(userId)),
      AvatarUrl(isPicture(avatar) ? std::string(avatar) : avatarOf(UserId)),
      picture("profile pics/" + AvatarUrl) {}

std::string MPPlayerBase::avatarOf(std::string_view userId) {
  return allRivals().at(std::hash<std::string_view>()(userId) % allRivals().size()).picture;
}

std::string MPPlayerBase::GetDisplayName() const { return engine::text::firstLetters(Name, kLettersShown); }

void MPPlayerObject::RpcSendData(std::string_view text, MpState tag) {
  MpManager& session = *MpManager::instance;
  if (session.playerObjects.at(static_cast<std::size_t>(session.localPlayerIndex)).get() != this)
    return engine::logError("The other player speaks for himself");
  session.SendData(text, tag);
}

}  // namespace Kova::Multiplayer
