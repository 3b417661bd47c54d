#pragma once

#include <functional>
#include <string>

/// The one way into a match that may have been left before. Where a save lies under the key, the player is asked
/// whether to go on with it; one of another version he can only give up. Otherwise `startNew` runs, which fills in the
/// record of the match and opens its scene; `resumed` runs once the old match is on its way. Nothing happens while a
/// dialog shows.
void startOrResumeMatch(const std::string& key, const std::function<void()>& startNew,
                        const std::function<void()>& resumed = {}, const std::function<void()>& cancelled = {});

/// Goes on with the save under `SaveMode::currentMatchKey`, which must be there, without a question.
void resumeMatch();

/// Pays for the ground of a new match, and opens its scene, through the loading screen for those who come from the
/// menu.
void openMatchScene();
