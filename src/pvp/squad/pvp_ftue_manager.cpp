#include "pvp/squad/pvp_ftue_manager.hpp"

#include <algorithm>
#include <string>
#include <utility>

#include "core/analytics_event_system.hpp"
#include "core/game_profile_manager.hpp"
#include "core/game_utility.hpp"
#include "core/modal_panel.hpp"
#include "engine/json.hpp"
#include "engine/preferences.hpp"
#include "engine/ui/tween.hpp"
#include "pvp/pvp_manager.hpp"

namespace preferences = engine::preferences;

ENGINE_COMPONENT(PvPFTUEManager, action(&PvPFTUEManager::showBonus), action(&PvPFTUEManager::StartFTUE),
                 action(&PvPFTUEManager::CloseBonusScreen), action(&PvPFTUEManager::askToQuit))

namespace {

constexpr const char* kAccepted = "PVPBonus";
constexpr const char* kComplete = "ftueComplete";
constexpr const char* kTeam = "FTUEPlayingXI";

/// As they are kept, in the order of the lessons.
constexpr std::array kLearnt{"ftueBatsman", "ftueBowler",     "ftueAllRounder", "ftueWicketKeeper", "ftueCaptainAssign",
                             "ftueReorder", "ftuePlayerSwap", "ftueSave",       "ftuePlay"};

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

constexpr float kDimmed = 0.4f;

bool isSet(const char* key) { return preferences::getText(key) == "true"; }

}  // namespace

struct PvPFTUEManager::Preset {
  Lesson lesson;
  Target target;
  const char* says;
  // What stays bright.
  bool showsCards, showsPlaces;
};

const std::array<PvPFTUEManager::Preset, 18> PvPFTUEManager::kPresets{{
    {batsmen, tab, "Begin with <b>four batters</b>: here are their cards", false, false},
    {batsmen, firstCard, "Press <b>+</b> on a card, and he is in your eleven", true, false},
    {batsmen, freeCards, "Well chosen! Add more, until you have <b>four batters</b>", true, true},
    {bowlers, tab, "Somebody has to bowl: here are your <b>bowlers</b>", false, true},
    {bowlers, freeCards, "Add <b>four bowlers</b>", true, true},
    {allRounders, tab, "Some men bat and bowl: here are your <b>all-rounders</b>", false, true},
    {allRounders, freeCards, "Add <b>two all-rounders</b>", true, true},
    {wicketKeeper, tab, "One place is left, for your <b>wicket-keeper</b>", false, true},
    {wicketKeeper, freeCards, "Add your <b>wicket-keeper</b>", true, true},
    {captain, place, "Who leads them? Press a player of your eleven", false, true},
    {captain, button, "Now press <b>Captain</b>", false, true},
    {swap, place, "They bat in this order. To change it, press two players", false, true},
    {swap, button, "Now press <b>Swap</b>", false, true},
    {newKeeper, keeper, "Any place can change: take your <b>keeper</b> out", false, true},
    {newKeeper, tab, "Another keeper takes his place: look here", false, true},
    {newKeeper, freeCards, "Add <b>another keeper</b>", true, true},
    {save, button, "That is an eleven! <b>Save</b> it", false, false},
    {play, button, "Your eleven is ready: <b>play</b> its first match", false, false},
}};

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

bool PvPFTUEManager::hasLearnt(Lesson lesson) { return isSet(kLearnt.at(lesson)); }

void PvPFTUEManager::learn(Lesson lesson) {
  if (hasLearnt(lesson)) return;
  preferences::set(kLearnt.at(lesson), "true");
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
  Step step;
  if (lesson) step = stepOf(*lesson);
  if (step.toPress.empty() || !step.toPress.front()->isActive()) step = {};
  hint.setShown(step.preset);
  rowParent.size.y = step.preset ? -72 : 0;
  if (step.preset) hintText.text = step.preset->says;
  dimOthers(step);
  bounce(step.toPress);
  pointAt(step.toPress.empty() ? nullptr : step.toPress.front());
}

void PvPFTUEManager::askToQuit() {
  ModalPanel::Instance().Choice(
      "Do you really want to quit the tutorial?", "Quit Tutorial", [this] { squad.GoBackToMainMenu(); }, {}, "QUIT",
      "CONTINUE");
}

std::optional<PvPFTUEManager::Lesson> PvPFTUEManager::next() const {
  if (!isSet(kAccepted) || isSet(kComplete)) return {};
  if (PvPManager::IsTeamSetupDone()) return play;
  const PlayingXI& eleven = squad.playingXI();
  if (!eleven.isFull()) {
    const Lesson pick = nextPick();
    return pick == wicketKeeper && hasLearnt(swap) ? newKeeper : pick;
  }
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

PvPFTUEManager::Step PvPFTUEManager::stepOf(Lesson lesson) const {
  const auto step = [lesson](Target target, std::vector<Widget*> toPress) {
    const auto* preset = std::ranges::find_if(
        kPresets, [&](const Preset& preset) { return preset.lesson == lesson && preset.target == target; });
    return Step{preset, std::move(toPress)};
  };
  const auto choose = [&](Button& then, std::size_t count) {
    if (then.interactable) return step(button, {&then});
    std::vector<Widget*> chosen, free;
    for (PlayingXICard* card : squad.places()) (card->button.selected ? chosen : free).push_back(&card->button);
    if (chosen.size() >= count) return step(place, {chosen.front()});  // one too many: press him again
    free.resize(count - chosen.size());
    return step(place, free);
  };
  const PlayingXI& eleven = squad.playingXI();
  if (lesson == captain) return choose(captainButton, 1);
  if (lesson == swap) return choose(swapButton, 2);
  if (lesson == save) return step(button, {&saveButton});
  if (lesson == play) return step(button, {&playButton});
  if (lesson == newKeeper && eleven.isFull()) {
    const auto keeperOf =
        std::ranges::find(eleven.team(), std::string(PvPPlayerRole::wicketkeeper), &PvPManager::GetCurrentPlayerType);
    const auto at = keeperOf == eleven.team().end() ? 0 : keeperOf - eleven.team().begin();
    return step(keeper, {&squad.places().at(static_cast<std::size_t>(at))->removeButton});
  }
  const std::size_t pick = lesson == newKeeper ? wicketKeeper : lesson;
  Button* cardsOfRole = tabs.at(pick + 1);  // the first has all cards
  std::vector<Widget*> free;
  if (cardsOfRole->selected)
    for (PlayerCardUI* tile : squad.tiles())
      if (!eleven.has(tile->card().keyname)) free.push_back(&tile->addRemove);
  if (free.empty()) return step(tab, {cardsOfRole});
  if (!eleven.team().empty() || lesson != batsmen) return step(freeCards, free);
  return step(firstCard, {free.front()});
}

/// While he is led, a man leaves the eleven by his card only, so that no slip of the finger undoes what is done. Once
/// it is whole, every way is open.
void PvPFTUEManager::dimOthers(const Step& step) {
  const bool isLed = step.preset;
  saveButton.opacity = !isLed || step.preset->lesson >= save ? 1 : kDimmed;
  for (PlayerCardUI* tile : squad.tiles()) {
    const bool isFree = !squad.playingXI().has(tile->card().keyname);
    tile->button.opacity = !isLed || (step.preset->showsCards && isFree) ? 1 : kDimmed;
  }
  for (PlayingXICard* card : squad.places()) {
    card->button.opacity = !isLed || step.preset->showsPlaces ? 1 : kDimmed;
    card->removeButton.interactable = !isLed || step.preset->lesson >= save ||
                                      std::ranges::find(step.toPress, &card->removeButton) != step.toPress.end();
    card->removeButton.opacity = card->removeButton.interactable ? 1 : kDimmed;
  }
}

void PvPFTUEManager::bounce(const std::vector<Widget*>& widgets) {
  if (std::ranges::equal(bouncing, widgets, {}, [](const auto& widget) { return widget.get(); })) return;
  for (const auto& widget : bouncing)
    if (widget) engine::ui::endMovement(*widget);
  bouncing.assign(widgets.begin(), widgets.end());
  constexpr float kSmall = 48;
  for (Widget* widget : widgets) engine::ui::play(*widget, widget->rect().size.x < kSmall ? "BallBounce" : "pulse");
}

/// With the finger's tip on its lower edge, and the whole hand on the screen.
void PvPFTUEManager::pointAt(const Widget* widget) {
  const auto isScrolledAway = [&] {
    return widget->isBelow(rowParent) && !rowParent.rect().holds(widget->rect().centre());
  };
  pointer.setShown(widget && !isScrolledAway());
  if (!pointer.isShown()) return;
  constexpr float kOverlap = 10;
  const engine::ui::Rect target = widget->rect();
  const float lowest = pointer.parentWidget()->rect().end().y - pointer.size.y;
  pointer.offset = {target.centre().x - pointer.size.x / 2, std::min(target.end().y - kOverlap, lowest)};
}
