#pragma once

#include <functional>
#include <string>
#include <vector>

#include "clay.hpp"
#include "engine/graphics/texture.hpp"

// Everything that is made here, by the names under which the game asks for it. The jobs may run side by side.
using Jobs = std::vector<std::function<void()>>;
void addBody(Jobs& jobs);   // neck, arms, trousers, shirts
void addHands(Jobs& jobs);  // bare and in gloves
void addHeads(Jobs& jobs);  // faces and hair with their textures
void addGear(Jobs& jobs);   // helmets, caps, glasses, pads, shoes, bats

/// Also in simpler forms, for pictures from afar.
void keep(const std::string& name, clay::Mesh mesh);
void keep(const std::string& name, const engine::Texture& texture);

/// Adds a piece of kit, unwrapped and still in the modelling pose, to the picture of folds that all kits share.
void keepFolds(const clay::Mesh& mesh, const clay::Clay& smooth, const clay::Clay& creased);

/// The neck and the trunk without clothes.
clay::Clay nakedNeck();
