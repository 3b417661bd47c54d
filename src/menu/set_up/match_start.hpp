#pragma once

#include <functional>
#include <string>

/// Starts a match, or continues the one that is saved under `key`. If there is a save, the player is asked which he
/// wants; a save of another version can only be given up. `startNew` fills in the record of the match and opens its
/// scene. `resumed` runs once the old match is on its way. Does nothing while a dialog shows.
void startOrResumeMatch(const std::string& key, const std::function<void()>& startNew,
                        const std::function<void()>& resumed = {}, const std::function<void()>& cancelled = {});

/// Continues the match that is saved under `SaveMode::currentMatchKey`, without a question. The save must be there.
void resumeMatch();

/// Pays for the ground of a new match and opens the match's scene, from the menu through the loading screen.
void openMatchScene();
