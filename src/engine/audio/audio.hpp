#pragma once

#include <functional>
#include <string_view>

#include "engine/audio/wave.hpp"
#include "engine/object.hpp"

/// What is heard. The game posts events by name on objects; the banks in `resources/audio/` say what they stand for.
/// A sound lasts as many frames as it is long, whether or not there is anybody to hear it. The listener is the live
/// camera.
namespace engine::audio {

/// Reads `resources/audio/NAME.xml`. A bank that is loaded already stays as it is.
void loadBank(std::string_view name);
/// Forgets its events; what plays of them is heard to its end.
void unloadBank(std::string_view name);

/// Plays a sound on `on`, or stops, pauses or resumes others, as the event's row says. `ended` is told once: when the
/// sound is over, when it is stopped, and also for an event that no loaded bank knows. What plays on an object that is
/// destroyed ends with it, silently.
void post(std::string_view event, Object& on, std::function<void()> ended = {});
/// A paused sound counts as playing.
bool isPlaying(std::string_view event, const Object& on);
void stop(const Object& on);
void stopAll();

/// Layers of sound may follow such a number in loudness. It is reached after so many seconds, evenly.
void setParameter(std::string_view name, float value, float seconds = 0);
float parameter(std::string_view name);

/// Told of each sound as it begins, with its words if somebody speaks.
inline std::function<void(std::string_view event, std::string_view words)> trace;

/// Of everything, 0 to 1.
void setVolume(float volume);
/// Every sound waits where it is, also one that begins now. Only those that its row says are `inPauses` are heard.
void suspend();
void wake();

/// From here on the game is heard, if the machine has a sound card.
void open();
/// Instead, what would be heard is kept.
void openRecorder();
const Wave& recording();

/// One frame on; called in each.
void advance();
/// The app was minimised, or is back.
void pauseApp(bool paused);

}  // namespace engine::audio
