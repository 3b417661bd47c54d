#pragma once

#include <string>

#include "clay.hpp"
#include "engine/graphics/texture.hpp"

/// Everything that is made here, by the names under which the game asks for it.
void bakeBody();   // neck, arms, hands, trousers, shoes, shirts
void bakeHeads();  // faces and hair with their textures
void bakeGear();   // helmets, caps, pads, gloves, glasses, bats

void keep(const std::string& name, const clay::Mesh& mesh);
void keep(const std::string& name, const engine::Texture& texture);

/// The neck and the trunk without clothes.
clay::Clay nakedNeck();
clay::Clay nakedArm(float side);
/// Right or left joint.
inline clay::Joint sided(float side, clay::Joint right, clay::Joint left) { return side > 0 ? right : left; }
