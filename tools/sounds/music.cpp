// Makes the menu's tune: sixteen bars, whose end leads into their beginning.

#include <algorithm>
#include <sstream>

#include "instruments.hpp"
#include "sounds.hpp"

using namespace synth;

namespace {

constexpr float kEighth = 0.2885f;  // in seconds, at 104 beats a minute
constexpr int kBars = 16;

struct MelodyNote {
  std::string name;
  float at, seconds;
};

/// Reads a melody of eighths: a note, "-" to hold it, or "." for a rest. "|" only makes it easier to read.
std::vector<MelodyNote> read(std::string score) {
  std::ranges::replace(score, '|', ' ');
  std::vector<MelodyNote> notes;
  std::istringstream words(score);
  float at = 0;
  for (std::string word; words >> word;) {
    if (word == "-")
      notes.back().seconds += kEighth;
    else if (word != ".")
      notes.push_back({word, at, kEighth});
    at += kEighth;
  }
  return notes;
}

constexpr const char* kMelody =
    "D5 . F#5 A5 - F#5 A5 B5 | A5 - F#5 . D5 E5 F#5 - | G5 . B5 A5 - G5 F#5 G5 | A5 - E5 . E5 F#5 G5 - |"
    "F#5 . D5 F#5 - B5 A5 F#5 | G5 - B4 . D5 E5 G5 - | A5 . G5 F#5 - E5 C#5 E5 | D5 - - . A4 B4 C#5 . |";
constexpr const char* kFlute =
    "B5 - - A5 G5 - A5 - | C#6 - - B5 A5 - E5 - | A5 - - F#5 C#5 - F#5 - | D6 - - C#6 B5 - F#5 - |"
    "B5 - G5 - D5 - G5 - | G5 - E5 - B5 - G5 - | A5 - - - B5 - C#6 - | E6 - C#6 - A5 - . . |";
// The broken chords that the strings play under the flute.
constexpr const char* kAnswer =
    "G4 B4 D5 B4 G4 B4 D5 B4 | A4 C#5 E5 C#5 A4 C#5 E5 C#5 | F#4 A4 C#5 A4 F#4 A4 C#5 A4 | B4 D5 F#5 D5 B4 D5 F#5 D5 |"
    "G4 B4 D5 B4 G4 B4 D5 B4 | E4 G4 B4 G4 E4 G4 B4 G4 | A4 C#5 E5 C#5 A4 C#5 E5 C#5 | A4 C#5 E5 A5 - E5 C#5 A4 |";

struct Chord {
  const char *bass, *fifth;
  const char* notes[3];
};
constexpr Chord kD{"D2", "A2", {"F#4", "A4", "D5"}}, kG{"G2", "D3", {"G4", "B4", "D5"}},
    kAMajor{"A2", "E3", {"E4", "A4", "C#5"}}, kBm{"B2", "F#2", {"F#4", "B4", "D5"}},
    kFm{"F#2", "C#3", {"F#4", "A4", "C#5"}}, kEm{"E2", "B2", {"E4", "G4", "B4"}};
constexpr Chord kChords[kBars] = {kD, kD,      kG,  kAMajor, kBm, kG,  kAMajor, kD,
                                  kG, kAMajor, kFm, kBm,     kG,  kEm, kAMajor, kAMajor};

// The beat of the drum, in eighths: "D" is the deep skin, "n" the high one, "B" both.
constexpr const char* kBeat = "BnnnnDDn";
constexpr const char* kLastBeat = "BnnBnBBn";

void makeTune() {
  engine::Random random(51);
  const float bar = 8 * kEighth, half = 8 * bar;
  Stereo tune;
  for (const MelodyNote& note : read(kMelody)) {
    mix(tune, plucked(pitch(note.name), note.seconds + 0.5f, 0.75f, random), note.at, 0.75f, -0.2f);
    mix(tune, plucked(pitch(note.name) / 2, note.seconds + 0.5f, 0.4f, random), note.at, 0.35f, 0.25f);
  }
  for (const MelodyNote& note : read(kFlute))
    mix(tune, flute(pitch(note.name), note.seconds, random), half + note.at, 0.42f, 0.12f);
  for (const MelodyNote& note : read(kAnswer))
    mix(tune, plucked(pitch(note.name), 0.7f, 0.5f, random), half + note.at, 0.27f, -0.45f);
  for (int k = 0; k < kBars; ++k) {
    const Chord& chord = kChords[k];
    const float at = static_cast<float>(k) * bar;
    float side = -0.7f;
    for (const char* note : chord.notes)
      mix(tune, strings(pitch(note), bar + 0.15f, random), at, 0.1f, side), side += 0.7f;
    for (const int eighth : {0, 3, 6})
      mix(tune, bass(pitch(eighth == 6 ? chord.fifth : chord.bass), 1.9f * kEighth),
          at + kEighth * static_cast<float>(eighth), 0.21f, 0);
    const char* beats = k % 8 == 7 ? kLastBeat : kBeat;
    for (int eighth = 0; eighth < 8; ++eighth) {
      // The second of two eighths comes a little late, which makes it sound like a dance.
      const float when = at + kEighth * (static_cast<float>(eighth) + (eighth % 2 ? 0.12f : 0));
      const float loud = eighth % 4 == 0 ? 1.0f : 0.72f;
      if (beats[eighth] != 'n') mix(tune, drumLow(random), when, 0.32f * loud, 0.05f);
      if (beats[eighth] != 'D') mix(tune, drumHigh(random), when, 0.26f * loud, -0.1f);
      mix(tune, shaker(random), when, eighth % 2 ? 0.10f : 0.06f, 0.5f);
    }
  }
  tune = reverberated(tune, {0.02f, 1.3f, 0.45f, 0.13f});
  // What is still sounding at the end is added to the beginning, so that the tune can be repeated.
  const std::size_t length = samples(kBars * bar);
  for (Signal* side : {&tune.left, &tune.right}) {
    for (std::size_t i = length; i < side->size(); ++i) (*side)[i - length] += (*side)[i];
    side->resize(length);
    apply(*side, Filter::highPass(35));
  }
  level(tune, 3);
  for (Signal* side : {&tune.left, &tune.right}) saturate(*side, 0.9f);
  level(tune, -3);
  keep("menu_tune", tune);
}

}  // namespace

void addMusic(Jobs& jobs) { jobs.push_back(makeTune); }
