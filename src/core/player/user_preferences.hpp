#pragma once

#include <string_view>

#include "core/control_type.hpp"

/// The player's settings. Every query reads the stored value, so that a change is seen everywhere at once.
class UserPreferences {
 public:
  /// The only instance. It always exists.
  static UserPreferences* const p;

  /// Called once at every start of the game. Applies the graphics quality, ends an interrupted tutorial, and sets how
  /// easy the first matches are.
  void prepare();

  bool IsSoundActive() const;
  void setSound(bool on);
  bool IsMusicActive() const;
  void setMusic(bool on);
  int timesTutorialShown() const;
  void timesTutorialShown(int times);
  /// True where the commentary is in English, false for Hindi.
  bool IsEnglishActive() const;
  void setCommentry(bool english);
  /// True while Hindi has never been chosen.
  bool IsHindiActive() const;
  void isHindiFirstTimeUser(bool firstTime);

  // The tutorials are off whatever is stored.
  bool IsFTUE() const { return false; }
  void setIsFTUE(bool on);
  bool IsBattingTutorial() const { return false; }
  void setIsBattingTutorial(bool on);
  bool IsBowlingTutorial() const { return false; }
  void setIsBowlingTutorial(bool on);
  bool FTUEStartedFromSettings() const;
  void setFTUEStartedFromSettings(bool on);

  bool IsReplayActive();
  void setReplay(bool on);
  bool IsRecordingActive();
  void setRecording(bool on);

  /// Always off, whatever is stored.
  bool IsManaulFieldingActive() const { return false; }
  void SetManualFielding(bool on);

  /// The graphics quality: 0 to 7, or -1 while none is chosen.
  int getVisualQuality() const;
  void setVisualQuality(int level);
  void setIsShadowHighQuality(bool high);
  bool isRealShadowSupported() const;

  Kova::Core::Common::ControlType GetControlsInUse();
  void SetControlsInUse(Kova::Core::Common::ControlType controls);
  /// Uses these controls until the game ends or the player chooses others. The player's own choice stays stored.
  void useControlsForNow(Kova::Core::Common::ControlType controls);
  bool IsKillProControls(bool defaultValue) const;
  void setKillProControls(bool kill);
};

/// Keys of preferences that several subsystems share.
struct GamePlayerPrefs {
  static constexpr std::string_view CurrentObjectiveVersion = "currentObjectiveVersion";
  static constexpr std::string_view CurrentEnergyValue = "currentEnergyValue";
  static constexpr std::string_view EnergyNextRefileTime = "energyNextRefileTime";
  static constexpr std::string_view MPMatchResultHistory = "MultiplayerMatchResultHistory";
};

struct DictionaryExtension {
  /// The key of the first entry with that value; a default key where there is none.
  template <class Map>
  static typename Map::key_type KeyByValue(const Map& map, const typename Map::mapped_type& value) {
    for (const auto& [key, entry] : map)
      if (entry == value) return key;
    return {};
  }
};
