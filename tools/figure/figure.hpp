#pragma once

#include <string>

#include "clay.hpp"
#include "engine/graphics/texture.hpp"

/// Everything that is made here, by the names under which the game asks for it.
using Jobs = std::vector<std::function<void()>>;
void addBody(Jobs& jobs);   // neck, arms, hands, trousers, shoes, shirts
void addHeads(Jobs& jobs);  // faces and hair with their textures
void addGear(Jobs& jobs);   // helmets, caps, pads, gloves, glasses, bats

void keep(const std::string& name, const clay::Mesh& mesh);
void keep(const std::string& name, const engine::Texture& texture);

/// The neck and the trunk without clothes.
clay::Clay nakedNeck();
clay::Clay nakedArm(float side);
/// Heads are modelled in their natural size. On television a little more looks right.
void enlargeHead(clay::Mesh& mesh);
/// Right or left joint.
inline clay::Joint sided(float side, clay::Joint right, clay::Joint left) { return side > 0 ? right : left; }
