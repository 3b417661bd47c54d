#include "fielding/wicket_keeper_manager.hpp"

engine::Ref<WicketKeeperManager> WicketKeeperManager::wkm;
