#include "ballplay/shot_selector.hpp"

#include "ballplay/shot_system_lib.hpp"

using Kova::Core::BattingSystem::ShotBase;
using Kova::Core::BattingSystem::ShotSystemLib;

engine::Ref<ShotSelector> ShotSelector::ss;

void ShotSelector::wake() { ss = this; }

float ShotSelector::maxShotScore() const { return ShotSystemLib::maxShotScore; }
void ShotSelector::setMaxShotScore(float score) { ShotSystemLib::maxShotScore = score; }

ENGINE_COMPONENT(ShotSelector)
