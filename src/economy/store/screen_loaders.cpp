#include "economy/store/screen_loaders.hpp"

ENGINE_COMPONENT(InstantiateStoreScreen, ACTIONS(InstantiatePrefab))
ENGINE_COMPONENT(InstantiateFreeCoinPanel, ACTIONS(InstantiatePrefab))
