#include "cards/dashboard/team/card_element.hpp"

#include <algorithm>
#include <array>
#include <string_view>

#include "cards/pvp_manager.hpp"

ENGINE_COMPONENT(CardElement)

namespace {

/// In the order of the board.
constexpr std::array<std::string_view, 4> kRolesInOrder{PvPPlayerRole::Batsman, PvPPlayerRole::wicketkeeper,
                                                        PvPPlayerRole::allRounder, PvPPlayerRole::Bowler};

/// The number of free places for each role. They go first to the roles that lack cricketers, then to the first role
/// that may have more.
std::array<int, kRolesInOrder.size()> freePlaces(const PlayingXI& eleven) {
  using Limits = TeamBuildingCriteria;
  std::array<int, kRolesInOrder.size()> free{};
  int left = static_cast<int>(Strategy::kEleven - eleven.team().size());
  for (const auto limit : {&Limits::getRoleLowerLimit, &Limits::getRoleUpperLimit})
    for (std::size_t i = 0; i < kRolesInOrder.size(); ++i) {
      const std::string_view role = kRolesInOrder.at(i);
      const int taken = std::clamp((Limits::config.*limit)(role)-eleven.count(role) - free.at(i), 0, left);
      free.at(i) += taken;
      left -= taken;
    }
  return free;
}

}  // namespace

void CardElement::start() {
  const auto places = object.allBelow<CardUI>();
  for (std::size_t i = 0; i < places.size(); ++i)
    places[i]->pressed.join(*this, [this, i] { placePressed.raise(placeRoles.at(i)); });
}

void CardElement::loadTeamData(const TeamDraft& draft) {
  const PlayingXI eleven = draft.eleven();
  const auto free = freePlaces(eleven);
  std::vector<std::string> men;
  placeRoles.clear();
  for (std::size_t i = 0; i < kRolesInOrder.size(); ++i) {
    for (const std::string& keyname : draft.team)
      if (PvPManager::GetCurrentPlayerType(keyname) == kRolesInOrder.at(i)) men.push_back(keyname);
    men.resize(men.size() + static_cast<std::size_t>(free.at(i)));
    placeRoles.resize(men.size(), std::string(kRolesInOrder.at(i)));
  }
  const auto places = object.allBelow<CardUI>();
  men.resize(places.size());
  placeRoles.resize(places.size(), std::string(kRolesInOrder.back()));
  for (std::size_t i = 0; i < places.size(); ++i) places[i]->show(men[i], men[i] == draft.captain && !men[i].empty());
  UpdatePlayerSelectedCount(eleven);
}

void CardElement::UpdatePlayerSelectedCount(const PlayingXI& eleven) {
  for (std::size_t i = 0; i < kRolesInOrder.size(); ++i)
    roleCounts.at(i)->text = roleCounter(eleven, kRolesInOrder.at(i));
  orderButton.interactable = captainButton.interactable = eleven.isFull();
}

void CardElement::EnableWarnningPopup(const TeamDraft& draft) {
  const auto men = menOf(draft.eleven());
  for (std::size_t i = 0; i < kRolesInOrder.size(); ++i)
    warnings.at(i)->setShown(!minMaxCriteria::isRoleOK(men, kRolesInOrder.at(i)));
}
void CardElement::DisableWarnningPopup() {
  for (engine::ui::Widget* warning : warnings) warning->hide();
}
