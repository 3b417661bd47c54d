#include "ballplay/batsman_move_control_pannel.hpp"

engine::Ref<BatsmanMoveControlPannel> BatsmanMoveControlPannel::bmc;
engine::Ref<ActualBattingAdjustmant> ActualBattingAdjustmant::aba;
engine::Ref<BatFace> BatFace::bf;

void BatsmanMoveControlPannel::wake() { bmc = this; }
void BatsmanMoveControlPannel::start() {}
void ActualBattingAdjustmant::wake() { aba = this; }
void BatFace::wake() { bf = this; }

ENGINE_COMPONENT(BatsmanMoveControlPannel)
ENGINE_COMPONENT(ActualBattingAdjustmant)
ENGINE_COMPONENT(BatFace)
