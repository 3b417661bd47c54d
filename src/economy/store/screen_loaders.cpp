#include "economy/store/screen_loaders.hpp"

ENGINE_COMPONENT(InstantiateStoreScreen, action(&InstantiateStoreScreen::InstantiatePrefab))
ENGINE_COMPONENT(InstantiateFreeCoinPanel, action(&InstantiateFreeCoinPanel::InstantiatePrefab))
