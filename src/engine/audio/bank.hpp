#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/audio/speaker.hpp"
#include "engine/random.hpp"

namespace engine::audio {

/// One of the files below `audio/`. Its samples are read when it is first heard, its length when it is first played.
class Recording {
 public:
  explicit Recording(std::string path, std::string spoken = {}) : words(std::move(spoken)), path_(std::move(path)) {}

  /// What is said in it; empty where nobody speaks.
  const std::string words;

  /// 0 for a file that cannot be read, which is logged once.
  float seconds();
  std::shared_ptr<const speaker::Buffer> buffer();

 private:
  std::string path_;
  float seconds_ = -1;
  std::shared_ptr<const speaker::Buffer> buffer_;
};

/// How loud a sound is at which value of a parameter, with straight lines between; silent below the first point.
class LoudnessCurve {
 public:
  LoudnessCurve() = default;
  /// "0:-30 15:-6", values and decibels.
  explicit LoudnessCurve(std::string_view text);
  float gain(float value) const;

 private:
  std::vector<std::pair<float, float>> points_;
};

/// A row of a bank: what an event does.
struct EventRow {
  enum class Kind { play, stop, pause, resume };
  Kind kind = Kind::play;
  std::string name;
  /// Seconds until all of it is there, or gone.
  float fade = 0;

  /// The events that it stops, pauses or resumes, on whatever object they play; or those that sound with it.
  std::vector<std::string> others;

  /// One of these is played: by the steps that the parameter has reached, or without steps one after the other, in an
  /// order that is drawn when the bank is read.
  std::vector<std::shared_ptr<Recording>> recordings;
  std::vector<float> steps;
  std::size_t next = 0;
  float gain = 1;
  /// How much higher or lower it may be, as a share.
  float pitchRange = 0;
  bool loops = false;
  /// Also heard while all else is suspended, as the buttons of a pause menu.
  bool isInPauses = false;
  std::string bus;
  /// Metres within which it is heard in full; 0: everywhere alike.
  float distance = 0;
  std::string parameter;
  LoudnessCurve curve;

  Recording* pick(float parameterValue);
};

/// The rows of `resources/audio/NAME.xml`:
///
///     <bank bus="crowd">
///       <sound event="Play_Cheer" files="cheer_1 cheer_2" dB="-3" pitch="0.05" distance="40"/>
///       <sound event="Play_Knock" files="soft hard" parameter="force" steps="20"/>
///       <sound event="Play_Goal" files="horn" sounds="Play_Cheer"/>
///       <sound event="Play_Murmur" files="murmur" loop="true" fade="2" parameter="mood" curve="0:-30 1:-6"/>
///       <sound event="Play_Four"><say>That's four!</say><say>Four runs!</say></sound>
///       <stop  event="Stop_Murmur" sounds="Play_Murmur" fade="0.5"/>
///     </bank>
///
/// Spoken lines are recordings too: those of the bank "english" are `english/Play_Four_1` and so on.
using Bank = std::map<std::string, std::shared_ptr<EventRow>, std::less<>>;
Bank readBank(std::string_view name);

/// A group of sounds with a loudness of its own, which may give way to another group: a row of `audio/buses.xml`.
struct Bus {
  float gain = 1;
  std::string under;
  float gainUnder = 1;
};
std::map<std::string, Bus, std::less<>> readBuses();

/// For sounds alone: a new one in a table changes nothing that is seen.
Random& soundRandom();

float gainOfDecibels(float decibels);

}  // namespace engine::audio
