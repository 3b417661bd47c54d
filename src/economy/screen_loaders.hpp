#pragma once

#include "engine/single.hpp"
#include "shell/menu_pieces.hpp"

// Stand where a scene has its store and its panel of free coins: `<InstantiateStoreScreen template="store"/>`.

class InstantiateStoreScreen : public engine::Single<InstantiateStoreScreen, InstantiateScreen> {
 public:
};

class InstantiateFreeCoinPanel : public engine::Single<InstantiateFreeCoinPanel, InstantiateScreen> {
 public:
};
