#pragma once

#include <functional>
#include <string>
#include <vector>

#include "synth.hpp"

/// Each job makes some files. They may run side by side.
using Jobs = std::vector<std::function<void()>>;

void addStrikes(Jobs& jobs);
void addCrowd(Jobs& jobs);
void addStings(Jobs& jobs);
void addMusic(Jobs& jobs);
void addAnthems(Jobs& jobs);

/// Writes `audio/NAME.wav`, 16 bits deep.
void keep(const std::string& name, const synth::Signal& sound, int rate = synth::kRate);
void keep(const std::string& name, const synth::Stereo& sound);
