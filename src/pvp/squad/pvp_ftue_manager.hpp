#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/component.hpp"
#include "engine/ui/lists.hpp"
#include "pvp/squad/custom_team_manager.hpp"

/// Leads a newcomer to his first eleven, on the squad screen itself: it says what comes next, points at what is to be
/// pressed and dims the rest. It never keeps him from going elsewhere. What comes next follows from the eleven as it
/// stands, so that no kill, login or failed request can leave him behind; what he has learnt is kept, and his
/// unfinished eleven with it.
class PvPFTUEManager : public engine::Component {
 public:
  /// He has accepted to be led, and has no eleven yet.
  static bool isFtueRunning();
  /// His unfinished eleven; none where there is none of his.
  static std::optional<Strategy> LoadTeamData();

  // The welcome, and the cards that he begins with.
  void showBonus();
  void StartFTUE();
  void CloseBonusScreen();
  /// The back key while he is led.
  void askToQuit();

 private:
  using Widget = engine::ui::Widget;
  using Button = engine::ui::Button;
  /// In their order.
  enum Lesson { batsmen, bowlers, allRounders, wicketKeeper, captain, swap, newKeeper, save, play };
  enum Target { tab, firstCard, freeCards, place, keeper, button };
  struct Preset;
  static const std::array<Preset, 18> kPresets;
  struct Step {
    const Preset* preset = nullptr;
    /// The first is what the finger points at.
    std::vector<Widget*> toPress;
  };

  void wake() override;
  void enable() override;
  void update() override;

  static bool hasLearnt(Lesson lesson);
  static void learn(Lesson lesson);
  void stepDone(CustomTeamManager::Step step);
  void SaveDataForFTUE() const;
  void PvPFTUEComplete();
  void showCards();

  std::optional<Lesson> next() const;
  Lesson nextPick() const;
  Step stepOf(Lesson lesson) const;
  void dimOthers(const Step& step);
  void bounce(const std::vector<Widget*>& widgets);
  void pointAt(const Widget* widget);

  CustomTeamManager& squad = object.component<CustomTeamManager>();
  std::vector<engine::Ref<Widget>> bouncing;

  Widget& welcome = widget<Widget>("welcome");
  Widget& bonus = widget<Widget>("bonus");
  Widget& hint = widget<Widget>("ftueHint");
  Widget& pointer = widget<Widget>("ftuePointer");
  engine::ui::Text& hintText = widget<engine::ui::Text>("ftueText");
  engine::ui::Scroll& rowParent = widget<engine::ui::Scroll>("rowParent");
  std::vector<Button*> tabs = widgets<Button>("tab");
  Button& captainButton = widget<Button>("captainButton");
  Button& swapButton = widget<Button>("swapButton");
  Button& saveButton = widget<Button>("saveButton");
  Button& playButton = widget<Button>("playButton");
};
