#include "ballplay/batsman_input_processor.hpp"

engine::Ref<BatsmanInputProcessor> BatsmanInputProcessor::bip;

void BatsmanInputProcessor::wake() { bip = this; }

ENGINE_COMPONENT(BatsmanInputProcessor)
