#include "pvp/squad/pvp_ftue_manager.hpp"

#include <algorithm>
#include <string>

#include "core/analytics_event_system.hpp"
#include "core/game_profile_manager.hpp"
#include "core/game_utility.hpp"
#include "engine/json.hpp"
#include "engine/preferences.hpp"
#include "engine/ui/tween.hpp"
#include "pvp/pvp_manager.hpp"

namespace preferences = engine::preferences;

ENGINE_COMPONENT(PvPFTUEManager, action(&PvPFTUEManager::showBonus), action(&PvPFTUEManager::StartFTUE),
                 action(&PvPFTUEManager::CloseBonusScreen))

namespace {

constexpr const char* kAccepted = "PVPBonus";
constexpr const char* kComplete = "ftueComplete";
constexpr const char* kTeam = "FTUEPlayingXI";

struct LessonRow {
  const char* learnt;
  const char* says;
};
constexpr std::array<LessonRow, 9> kLessons{{
    {"ftueBatsman", "Begin with <b>four batters</b>: press <b>+</b> on their cards"},
    {"ftueBowler", "Somebody has to bowl: add <b>four bowlers</b>"},
    {"ftueAllRounder", "<b>Two all-rounders</b> do both"},
    {"ftueWicketKeeper", "One place is for your <b>wicket-keeper</b>"},
    {"ftueCaptainAssign", "Who leads them? Press a player of your eleven, then <b>Captain</b>"},
    {"ftueReorder", "They bat in this order. Press two players, then <b>Swap</b>"},
    {"ftuePlayerSwap", "Any place can change: take your keeper out, and <b>add another</b>"},
    {"ftueSave", "That is an eleven! <b>Save</b> it"},
    {"ftuePlay", "Your eleven is ready: <b>play</b> its first match"},
}};

struct Pick {
  std::string_view role;
  int count;
};
constexpr std::array<Pick, 4> kPicks{{{PvPPlayerRole::Batsman, 4},
                                      {PvPPlayerRole::Bowler, 4},
                                      {PvPPlayerRole::allRounder, 2},
                                      {PvPPlayerRole::wicketkeeper, 1}}};

struct UnfinishedTeam {
  std::string userId;
  std::vector<std::string> team;
  std::string captain;
  FIELDS(userId, team, captain)
};

bool isSet(const char* key) { return preferences::getText(key) == "true"; }

}  // namespace

bool PvPFTUEManager::isFtueRunning() { return isSet(kAccepted) && !isSet(kComplete) && !PvPManager::IsTeamSetupDone(); }

void PvPFTUEManager::wake() {
  squad.stepDone.join(*this, [this](CustomTeamManager::Step step) { stepDone(step); });
  playButton.pressed.join(*this, [this] { PvPFTUEComplete(); });
  PvPManager::instance->cardsChanged.join(*this, [this](bool) { showCards(); });
}

// The welcome.

void PvPFTUEManager::enable() {
  const bool isOffered = !PvPManager::IsTeamSetupDone() && !isSet(kAccepted) && !isSet(kComplete);
  const bool isFirstVisit = preferences::getText("freshInstall") == "true";
  welcome.setShown(isOffered && isFirstVisit);
  bonus.setShown(isOffered && !isFirstVisit);
  showCards();
  if (welcome.isShown())
    AnalyticsEventSystem::KovaCareer_FTUE(false, false, false, false, false, false, false, false, true);
}

void PvPFTUEManager::showBonus() {
  GameUtility::playButtonSound();
  preferences::set("freshInstall", "false");
  welcome.hide();
  bonus.show();
}

void PvPFTUEManager::showCards() {
  const auto& cards = PvPManager::instance->cardCollection.cards;
  const auto tiles = bonus.allBelow<PlayerCardUI>();
  for (std::size_t i = 0; i < tiles.size(); ++i) {
    // One of each role, as far as there are.
    const auto card = std::ranges::find_if(
        cards, [i](const Card& card) { return PvPManager::GetCurrentPlayerType(card.keyname) == kPicks.at(i).role; });
    tiles[i]->object.setShown(card != cards.end());
    if (card != cards.end()) tiles[i]->RefreshCard(*card);
  }
}

void PvPFTUEManager::StartFTUE() {
  GameUtility::playButtonSound();
  preferences::set(kAccepted, "true");
  bonus.hide();
  squad.Init(CustomTeamManager::kEditSquad, "Batsman");
}

void PvPFTUEManager::CloseBonusScreen() {
  welcome.hide();
  bonus.hide();
  squad.GoBackToMainMenu();
}

// What he has learnt.

bool PvPFTUEManager::hasLearnt(Lesson lesson) { return isSet(kLessons.at(lesson).learnt); }

void PvPFTUEManager::learn(Lesson lesson) {
  if (hasLearnt(lesson)) return;
  preferences::set(kLessons.at(lesson).learnt, "true");
  if (lesson == play) return;
  AnalyticsEventSystem::KovaCareer_FTUE(hasLearnt(batsmen), hasLearnt(bowlers), hasLearnt(allRounders),
                                        hasLearnt(wicketKeeper), hasLearnt(captain), hasLearnt(swap),
                                        hasLearnt(newKeeper), hasLearnt(save), true);
}

void PvPFTUEManager::stepDone(CustomTeamManager::Step step) {
  using enum CustomTeamManager::Step;
  if (!isSet(kAccepted) || isSet(kComplete)) return;
  const bool isFull = squad.playingXI().isFull();
  if (step == added) {
    if (isFull && hasLearnt(swap)) learn(newKeeper);
    const int reached = isFull ? captain : nextPick();
    for (int pick = batsmen; pick < reached; ++pick) learn(static_cast<Lesson>(pick));
  }
  if (step == captainChosen) learn(captain);
  if (step == playersSwapped && isFull) learn(swap);
  if (step == saved) {
    learn(save);
    preferences::remove(kTeam);
  } else {
    SaveDataForFTUE();
  }
}

void PvPFTUEManager::PvPFTUEComplete() {
  if (!isSet(kAccepted) || !GameUtility::IsInternetAvailable()) return;
  learn(play);
  preferences::set(kComplete, "true");
}

void PvPFTUEManager::SaveDataForFTUE() const {
  const PlayingXI& eleven = squad.playingXI();
  preferences::set(
      kTeam, engine::json::write(UnfinishedTeam{GameProfileManager::currentUserId(), eleven.team(), eleven.captain}));
}

std::optional<Strategy> PvPFTUEManager::LoadTeamData() {
  const auto stored = engine::json::read<UnfinishedTeam>(preferences::getText(kTeam));
  if (!stored || stored->userId != GameProfileManager::currentUserId()) return {};
  Strategy strategy;
  strategy.team = stored->team;
  strategy.captain = stored->captain;
  return strategy;
}

// What comes next.

void PvPFTUEManager::update() {
  const auto lesson = next();
  Widget* button = lesson ? toPress(*lesson) : nullptr;
  hint.setShown(button && button->isActive());
  rowParent.size.y = hint.isShown() ? -72 : 0;
  if (hint.isShown()) hintText.text = kLessons.at(*lesson).says;
  pointAt(hint.isShown() ? button : nullptr);
}

std::optional<PvPFTUEManager::Lesson> PvPFTUEManager::next() const {
  if (!isSet(kAccepted) || isSet(kComplete)) return {};
  if (PvPManager::IsTeamSetupDone()) return play;
  const PlayingXI& eleven = squad.playingXI();
  if (!eleven.isFull()) return nextPick();
  if (eleven.captain.empty()) return captain;
  if (!hasLearnt(swap)) return swap;
  return hasLearnt(newKeeper) ? save : newKeeper;
}

/// The last place is the keeper's, whatever else he has chosen.
PvPFTUEManager::Lesson PvPFTUEManager::nextPick() const {
  const PlayingXI& eleven = squad.playingXI();
  const bool needsKeeper = eleven.count(PvPPlayerRole::wicketkeeper) == 0;
  if (needsKeeper && eleven.team().size() + 1 == Strategy::kEleven) return wicketKeeper;
  const auto* pick = std::ranges::find_if(kPicks, [&](const Pick& p) { return eleven.count(p.role) < p.count; });
  return static_cast<Lesson>(pick - kPicks.begin());
}

PvPFTUEManager::Widget* PvPFTUEManager::toPress(Lesson lesson) const {
  const PlayingXI& eleven = squad.playingXI();
  const auto places = squad.places();
  const auto choose = [&places]() -> Widget* {
    const auto free = std::ranges::find_if(places, [](const auto* place) { return !place->button.selected; });
    return &(*free)->button;
  };
  switch (lesson) {
    case captain:
      return captainButton.interactable ? &captainButton : choose();
    case swap:
      return swapButton.interactable ? &swapButton : choose();
    case newKeeper: {
      const auto keeper =
          std::ranges::find(eleven.team(), std::string(PvPPlayerRole::wicketkeeper), &PvPManager::GetCurrentPlayerType);
      const auto place = keeper == eleven.team().end() ? 0 : keeper - eleven.team().begin();
      return &places.at(static_cast<std::size_t>(place))->removeButton;
    }
    case save:
      return &saveButton;
    case play:
      return &playButton;
    default:
      break;
  }
  Button* tab = tabs.at(static_cast<std::size_t>(lesson) + 1);  // the first has all cards
  if (!tab->selected) return tab;
  for (PlayerCardUI* tile : squad.tiles())
    if (!eleven.has(tile->card().keyname)) return &tile->addRemove;
  return tab;
}

void PvPFTUEManager::pointAt(Widget* widget) {
  if (pointedAt.get() == widget) return;
  if (pointedAt) engine::ui::endMovement(*pointedAt);
  pointedAt = widget;
  constexpr float kSmall = 48;
  if (widget) engine::ui::play(*widget, widget->rect().size.x < kSmall ? "BallBounce" : "pulse");
}
