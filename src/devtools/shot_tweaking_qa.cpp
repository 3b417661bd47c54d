#include "ballplay/batting/shot_base.hpp"
#include "ballplay/batting/shot_system_lib.hpp"
#include "core/config/custom_build_settings.hpp"
#include "engine/scene.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"

/// Excludes strokes from those that a match chooses from. It exists in every match, but does nothing outside cheat
/// mode.
class ShotTweakingQA : public engine::Single<ShotTweakingQA> {
 public:
  void flipUI();
  void showAll(int on) { setAll("show", on != 0); }
  void includeAll(int on) { setAll("included", on != 0); }

 private:
  void start() override;
  void addRow(Kova::Core::BattingSystem::ShotBase& shot);
  void setAll(const char* toggle, bool on);

  Widget& list = widget<Widget>("list");
  Scroll& rows = widget<Scroll>("rows");
};

using engine::ui::Toggle;
using Kova::Core::BattingSystem::ShotBase;

ENGINE_COMPONENT(ShotTweakingQA, ACTIONS(flipUI, showAll, includeAll))

void ShotTweakingQA::start() { object.setShown(CustomBuildSettings::isCheatMode); }

void ShotTweakingQA::flipUI() {
  list.setShown(!list.isShown());
  if (rows.childCount() == 0)
    for (ShotBase* shot : Kova::Core::BattingSystem::ShotSystemLib::instance->allShots) addRow(*shot);
}

void ShotTweakingQA::addRow(ShotBase& shot) {
  engine::Object& row = engine::build("shot_tweaking_row", rows);
  dynamic_cast<engine::ui::Text&>(row.need("shotName")).text = shot.shotName;
  auto& show = dynamic_cast<Toggle&>(row.need("show"));
  show.setOn(shot.show, engine::ui::Tell::nobody);
  show.changed.join(*this, [&shot](bool on) { shot.show = on; });
  auto& included = dynamic_cast<Toggle&>(row.need("included"));
  included.setOn(!shot.disableShotFromSelector, engine::ui::Tell::nobody);
  included.changed.join(*this, [&shot](bool on) { shot.disableShotFromSelector = !on; });
}

void ShotTweakingQA::setAll(const char* toggle, bool on) {
  for (engine::Object* row : rows.children()) dynamic_cast<Toggle&>(row->need(toggle)).setOn(on);
}
