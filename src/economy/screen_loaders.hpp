#pragma once

#include "shell/menu_pieces.hpp"

// Stand where a scene has its store and its panel of free coins: `<InstantiateStoreScreen template="store"/>`.

class InstantiateStoreScreen : public InstantiateScreen {
 public:
  static engine::Ref<InstantiateStoreScreen> instance;

 private:
  void wake() override { instance = this; }
};

class InstantiateFreeCoinPanel : public InstantiateScreen {
 public:
  static engine::Ref<InstantiateFreeCoinPanel> instance;

 private:
  void wake() override { instance = this; }
};
