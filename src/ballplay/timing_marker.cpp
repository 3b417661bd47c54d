#include "ballplay/timing_marker.hpp"

engine::Ref<TimingMarker> TimingMarker::tm;

void TimingMarker::wake() { tm = this; }
void TimingMarker::start() {}
void TimingMarker::update() {}

ENGINE_COMPONENT(TimingMarker)
