#include "ballplay/shot_system_lib.hpp"

namespace Kova::Core::BattingSystem {

engine::Ref<ShotSystemLib> ShotSystemLib::instance;
float ShotSystemLib::maxShotScore = -1;

void ShotSystemLib::start() { instance = this; }
void ShotSystemLib::destroyed() {}

ENGINE_COMPONENT(ShotSystemLib)

}  // namespace Kova::Core::BattingSystem
