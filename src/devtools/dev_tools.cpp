#include <functional>
#include <string_view>
#include <vector>

#include "cards/workbench/flow_controller.hpp"
#include "contests/custom_leader_board.hpp"
#include "contests/wallet/wallet_manager.hpp"
#include "core/debugging/test_scenarios.hpp"
#include "core/debugging/testing_manager.hpp"
#include "core/scenes.hpp"
#include "devtools/debug_cheats.hpp"
#include "engine/component.hpp"
#include "engine/scene.hpp"
#include "engine/services_player.hpp"
#include "engine/ui/controls.hpp"
#include "shell/widgets/dynamic_scroll_view.hpp"
#include "teams/rivals.hpp"

/// The first screen of a developer's game. It has switches for the matches that follow, and opens the tools that are
/// scenes of their own.
class DevTools : public engine::Component {
 public:
  void openClips() { openScene("clips"); }
  void openLineUp() { openScene("line_up"); }
  void openGallery() { openScene("gallery"); }
  // Screens of the contests that cannot be reached in the game.
  void openAccessCode();
  void openLeaders();
  void openInvitations();
  /// Opens the cheats, which stay on top of the matches that follow.
  void openCheats();
  void openButtons();
  void openCards();
  /// Starts the game with the switches that are on here.
  void openGame();
  void leave();

 private:
  void start() override;
  void update() override;
  void bind(const char* toggle, bool& to);
  void add(const char* toggle, std::function<bool()> isOn, std::function<void(bool)> change);
  void stepAside();
  void openScene(std::string_view name);

  struct Switch {
    engine::ui::Toggle& shown;
    std::function<bool()> isOn;
  };
  std::vector<Switch> switches;
};

ENGINE_COMPONENT(DevTools, ACTIONS(openClips, openLineUp, openGallery, openAccessCode, openLeaders, openInvitations,
                                   openCheats, openButtons, openCards, openGame, leave))

void DevTools::start() {
  TestScenarios& match = *TestScenarios::instance;
  bind("IsTestMode", match.IsTestMode);
  bind("disableBattingAI", match.disableBattingAI);
  bind("forceEdge", match.forceEdge);
  bind("KeeperOutOfRange", match.KeeperOutOfRange);
  bind("writingLogFile", match.writingLogFile);
  add("logging", TestingManager::isLoggingEnable, TestingManager::setLoggingEnable);
  add(
      "mp1v1", [] { return TestingManager::instance->ModuleLogging[ModLog::mp1v1]; },
      [](bool) { TestingManager::ChangeModuleLogs(ModLog::mp1v1); });
}

void DevTools::bind(const char* toggle, bool& to) {
  add(
      toggle, [&to] { return to; },
      [&to](bool on) {
        to = on;
        TestScenarios::instance->edited();
      });
}

void DevTools::add(const char* toggle, std::function<bool()> isOn, std::function<void(bool)> change) {
  auto& shown = widget<engine::ui::Toggle>(toggle);
  shown.changed.join(*this, std::move(change));
  switches.push_back({shown, std::move(isOn)});
}

/// Updates all switches, because one can change others, and so can the cheats.
void DevTools::update() {
  for (const Switch& each : switches) each.shown.setOn(each.isOn(), engine::ui::Tell::nobody);
}

/// Hides this page behind a screen that has no way back of its own, and adds one.
void DevTools::stepAside() {
  engine::build("tools_back", engine::currentScene().root());
  object.hide();
}

void DevTools::openScene(std::string_view name) {
  stepAside();
  engine::loadScene(name).open();
}

void DevTools::openAccessCode() {
  stepAside();
  engine::build("contest_access_code", engine::currentScene().root());
}

/// Opens the table of leaders, filled with invented rivals.
void DevTools::openLeaders() {
  engine::player::Scores scores;
  for (const Rival& rival : allRivals()) {
    const int rank = static_cast<int>(scores.top.size()) + 1;
    scores.top.push_back({rival.name, rank, 100000 / (rank + 9)});
    scores.profiles.push_back({rival.name, rival.name});
  }
  engine::player::saveGame("leaderboard_tools", engine::json::write(scores));
  stepAside();
  engine::build("game_leaders", engine::currentScene().root());
  CustomLeaderBoard::instance->LoadAllTImeScores("tools", *DynamicScrollView::instance);
}

/// Opens the page of invitations, filled with invented friends who have accepted one.
void DevTools::openInvitations() {
  if (!WalletManager::instance) engine::build("contest_invitations", engine::currentScene().root());
  CashLeagueReferralInfoRoot info;
  info.Result.emplace().payload = CashLeagueReferralInfoData{"FRIEND", "1", "cash", "50"};
  const auto friends = std::make_shared<CashLeagueReferralHistoryRoot>();
  auto& joined = friends->Result.emplace().payload.emplace();
  for (std::size_t i = 0; i < 3; ++i)
    joined.ReferralHistory.push_back({allRivals().at(i).name, contestTimeText(engine::time::utcTicks()), "cash", 50});
  joined.totalReferrals = 3;
  joined.totalCash = 150;
  auto& client = contestClient();
  client.cashLeagueReferralInfoRootResponse = std::make_shared<CashLeagueReferralInfoRoot>(info);
  client.cashLeagueReferralHistoryRootResponse = friends;
  WalletManager::instance->enableAndShowReferralData(info);
}

void DevTools::openCheats() {
  if (!DebugCheats::instance) engine::build("debug_cheats", engine::currentScene().root());
}

void DevTools::openButtons() { engine::build("testing_buttons", engine::currentScene().root()); }
void DevTools::openCards() { FlowController::open(); }
void DevTools::openGame() { engine::loadScene(scenes::splash).open(); }
void DevTools::leave() { engine::quit(); }
