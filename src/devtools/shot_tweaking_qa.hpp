#pragma once

#include "ballplay/batting/shot_base.hpp"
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
