// An anthem for each of the twenty sides: one verse for a band, which runs into itself.

#include <sstream>

#include "instruments.hpp"
#include "sounds.hpp"

using namespace synth;

namespace {

enum class Scale { major, minor };

/// The melody in steps of the scale, a beat each: "3,4" shares a beat, "-" holds, "_" is an octave lower and "^" one
/// higher. Each bar has one chord, named by its step.
struct Anthem {
  const char* side;
  const char* key;  // the first step
  Scale scale;
  int beats;  // of a bar
  float tempo;
  const char* melody;
  const char* chords;
};

// clang-format off
constexpr Anthem kAnthems[]{
    {"AFG", "A3",  Scale::minor, 4, 84, "1 3 5 - | 4 2 7_ - | 6_ 1 3 2,1 | 2 - 5_ - | 1 3 5 6 | 4 6 5 4 | 5 4 3 2 | 1 - - -", "17651451"},
    {"AUS", "G3",  Scale::major, 4, 92, "3 3,4 5 3 | 6 - 4 6 | 5 4,3 2 5 | 3 - - 5 | 6 5,6 1^ 6 | 4 6 5 4 | 2 3 4 7_ | 1 - - -", "14516251"},
    {"BAN", "D4",  Scale::major, 3, 80, "5 3 2 | 1 - 6_ | 1 2 4 | 2 - - | 3 4 5 | 5 7 5 | 6 - 4 | 4 3 2 | 7_ 2 3 | 1 - -", "1645134251"},
    {"ENG", "F3",  Scale::major, 4, 80, "1 - 3 5 | 7 - 5 2 | 6 1^ 7 6 | 5 - 3 - | 4 5 6 1^ | 5 - 3 1 | 2 4 3 2 | 1 - - -", "15634151"},
    {"HK",  "D4",  Scale::major, 4, 86, "5 6 5 3 | 1 2 3 - | 6 5,6 1^ 6 | 5 - - 3 | 2 3 6 5 | 3 2,1 6_ 1 | 2 3 5 2 | 1 - - -", "16412651"},
    {"IND", "C4",  Scale::major, 4, 88, "3 2,3 5 5 | 6 5,4 6 - | 5 3 2 1 | 2 - 7_ 5_ | 4 4,5 6 4 | 3 5 1^ 6 | 5 4 2 3 | 1 - - -", "14154651"},
    {"IRE", "G3",  Scale::major, 4, 90, "1 2,3 5 - | 6 4 1 4 | 5 - 2 4 | 3 1 6_ - | 1 4,5 6 5 | 3 5 1^ 5 | 4 3 2 7_ | 1 - - -", "14564151"},
    {"NAM", "A3",  Scale::major, 4, 90, "5 - 5 3 | 1 3 5 1^ | 6 - 4 6 | 5 - - 4 | 3 3 6 5 | 4 6 1^ 6 | 7 6 5 2 | 1 - - -", "11456451"},
    {"NEP", "E4",  Scale::major, 3, 82, "1 3 5 | 6 - 4 | 5 3 1 | 2 - - | 3 2 1 | 6_ 1 3 | 4 6 4 | 5 - 4 | 2 3 7_ | 1 - -", "1415164551"},
    {"NL",  "F3",  Scale::major, 4, 78, "1 3 2 1 | 2 - 5_ - | 3 4 5 3 | 4 - - 6 | 6 5 4 3 | 2 4 5 - | 7_ 1 2 4 | 1 - - -", "15142551"},
    {"NZL", "G3",  Scale::major, 4, 82, "3 5 4 3 | 1 - 6_ 1 | 4 3,2 1 4 | 2 - - 5 | 5 1^ 7 6 | 6 4 2 4 | 5 - 7_ 2 | 1 - - -", "16451251"},
    {"OMA", "D4",  Scale::minor, 4, 84, "1 - 5 4 | 4 6 5 4 | 2 4 7_ - | 3 - 5 - | 6 5 3 1 | 4 3 4 6 | 5 - 4 2 | 1 - - -", "14736451"},
    {"PAK", "E3",  Scale::major, 4, 86, "3 6 5 3 | 2 4 6 - | 5 4 2 7_ | 1 - 3 - | 6 6,5 4 6 | 5 3 1 3 | 2 5 4 2 | 1 - - -", "62514151"},
    {"PNG", "A3",  Scale::major, 4, 94, "1 3 5 3 | 5 - 1^ - | 7 5 2 5 | 3 - - 1 | 4 6 1^ 6 | 6 5 4 - | 2 4 7_ 2 | 1 - - -", "11514451"},
    {"SAF", "C4",  Scale::major, 4, 80, "5 4 3 1 | 4 - 6 4 | 5 7 2^ 7 | 1^ - 5 - | 6 1^ 3^ 1^ | 1^ 6 4 - | 5 4 2 5 | 1 - - -", "14516451"},
    {"SCO", "D4",  Scale::major, 4, 86, "1 5_,1 3 2 | 6 5,4 1 4 | 3 5 1^ 5 | 2 - 5 - | 3 3,4 5 1^ | 6 1^ 6 4 | 2 7_ 5_ 7_ | 1 - - -", "14151451"},
    {"SLK", "F3",  Scale::major, 4, 84, "3 - 2 1 | 6_ 1 3 - | 4 3 2 6 | 5 - - 2 | 7 5 3 5 | 6 - 1^ 6 | 5 3 4 2 | 1 - - -", "16253651"},
    {"UAE", "G3",  Scale::minor, 4, 92, "5 3 1 3 | 2 4 7 - | 5 - 3 1 | 2 - - - | 3 6 1^ 6 | 7 4 2 4 | 5 4 3 2 | 1 - - -", "17156751"},
    {"WIN", "C4",  Scale::major, 4, 96, "5 3,5 1^ 5 | 6 4,6 1^ - | 7 5 2 4 | 3 - 1 - | 3 5,3 5 1^ | 6 - 4 1 | 2 2,3 5 7_ | 1 - - -", "14511451"},
    {"ZIM", "G3",  Scale::major, 4, 84, "1 5 3 5 | 7 - 5 3 | 4 1 4 6 | 5 - - - | 6 3 1 3 | 4 2 6 4 | 5 2 7_ 2 | 1 - - -", "13456251"},
};
// clang-format on

/// Steps count on into the next octaves.
float tone(const Anthem& anthem, int step) {
  constexpr int kMajor[]{0, 2, 4, 5, 7, 9, 11}, kMinor[]{0, 2, 3, 5, 7, 8, 10};
  const int octave = step >= 0 ? step / 7 : (step - 6) / 7;
  const int above = (anthem.scale == Scale::major ? kMajor : kMinor)[step - 7 * octave] + 12 * octave;
  return pitch(anthem.key) * std::pow(2.0f, static_cast<float>(above) / 12);
}

struct Note {
  int step;
  float at, beats;
};

std::vector<Note> read(const Anthem& anthem) {
  std::vector<Note> notes;
  std::istringstream words(anthem.melody);
  float at = 0;
  for (std::string word; words >> word;) {
    if (word == "|") continue;
    if (word == "-") {
      notes.back().beats += 1;
    } else {
      const bool isShared = word.find(',') != std::string::npos;
      std::istringstream parts(word);
      float from = at;
      for (std::string part; std::getline(parts, part, ',');) {
        const int octave = part.back() == '^' ? 7 : part.back() == '_' ? -7 : 0;
        notes.push_back({part[0] - '1' + octave, from, isShared ? 0.5f : 1.0f});
        from += 0.5f;
      }
    }
    at += 1;
  }
  return notes;
}

void play(const Anthem& anthem) {
  engine::Random random(static_cast<std::uint64_t>(anthem.side[0] * 131 + anthem.side[1]));
  const float beat = 60 / anthem.tempo, bar = beat * static_cast<float>(anthem.beats);
  const std::string chords = anthem.chords;
  const float length = bar * static_cast<float>(chords.size());
  Signal verse;
  for (const Note& note : read(anthem)) {
    const float at = note.at * beat, seconds = note.beats * beat;
    mix(verse, brass(tone(anthem, note.step), seconds + 0.06f, random), at, 0.5f);
    mix(verse, strings(tone(anthem, note.step + 7), seconds + 0.2f, random), at, at > length / 2 ? 0.34f : 0.2f);
  }
  for (std::size_t i = 0; i < chords.size(); ++i) {
    const int root = chords[i] - '1';
    const float at = static_cast<float>(i) * bar;
    for (const int step : {root - 7, root - 5, root - 3})
      mix(verse, brass(tone(anthem, step), bar + 0.05f, random), at, 0.17f);
    mix(verse, bass(tone(anthem, root - 14), bar * 0.96f), at, 0.3f);
    mix(verse, timpani(tone(anthem, root - 14)), at, 0.3f);
    // A roll leads into the second half, and back to the beginning.
    if (i + 1 == chords.size() || i + 1 == chords.size() / 2)
      for (int k = 0; k < 8; ++k)
        mix(verse, timpani(tone(anthem, -10)), at + bar - beat + beat * static_cast<float>(k) / 8,
            0.05f + 0.02f * static_cast<float>(k));
  }
  verse = reverberated(verse, {0.03f, 2.2f, 0.4f, 0.2f});
  for (std::size_t i = samples(length); i < verse.size(); ++i) verse[i - samples(length)] += verse[i];
  verse.resize(samples(length));
  apply(apply(verse, Filter::highPass(40)), Filter::lowPass(9000));
  level(verse, 2);
  saturate(verse, 0.9f);
  level(verse, -3);
  Signal half;
  for (std::size_t i = 0; i < verse.size(); i += 2) half.push_back(verse[i]);
  keep("anthem_" + std::string(anthem.side), half, kRate / 2);
}

}  // namespace

void addAnthems(Jobs& jobs) {
  for (const Anthem& anthem : kAnthems) jobs.push_back([&anthem] { play(anthem); });
}
