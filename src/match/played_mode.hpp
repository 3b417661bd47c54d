#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/control_type.hpp"

class MatchSummary;
namespace engine::ui {
class Widget;
}
enum class GameModes : int;
enum class Mode : int;
enum class PowerPlays : int;
struct GameMode;
struct MatchResult;
struct Over;
class Team;

/// What is won beyond a match, and pays tickets.
struct Trophy {
  /// A cup pays by its name, a series by its matches, too.
  enum class Kind { none, cup, series } kind = Kind::none;
  /// Where its tickets come from, as the analytics call it.
  const char* source = "";
  /// Of the tournament; in a custom tour, of the series' game mode: "T2oCT".
  std::string name;
  /// With the match that has just been decided.
  bool isWon = false;
  // Of the series.
  int matches = 0;
  int lost = 0;
};

/// A series that is being set up: what is chosen for it goes here.
struct SeriesChoices {
  int& oversInMatch;
  std::string& difficulty;
  /// Null where there is nothing to choose.
  Mode* mode = nullptr;
  /// How many matches it may have, in place of the weather.
  std::vector<int> allowedMatches{};
  int defaultMatchIndex = 0;
  std::function<void(int matches)> takeMatches{};
};

/// A way of playing that outlasts one match: a tournament, a tour, a championship, a career. Each mode keeps one such
/// object beside its own code, as a static; the match asks the one that it belongs to, and never which it is. One that
/// belongs to none, as a quick one, has what stands here.
class PlayedMode {
 public:
  PlayedMode();
  virtual ~PlayedMode();
  PlayedMode(const PlayedMode&) = delete;

  /// None while a plain match is played.
  static PlayedMode* inPlay();
  /// That of the match at hand, also of a plain one.
  static PlayedMode& ofMatch();
  /// To enter it: `PlayedMode::of(GameModes::Tournament).enter()`.
  static PlayedMode& of(GameModes number);
  /// Begins this mode and ends every other, so that all who ask find the same one.
  void enter();
  /// A plain match begins.
  static void endAll();

  virtual GameModes number() const = 0;
  virtual bool isInPlay() const = 0;
  virtual void setInPlay(bool inPlay) = 0;

  // The way to a match, through the menu's screens.
  /// The sides are chosen; true where the mode goes on from there itself.
  virtual bool sidesChosen() { return false; }
  /// What the match settings are about; none where it is a single match.
  virtual std::optional<SeriesChoices> seriesChoices() { return {}; }
  /// Back from the choice of the ground; false where that leads to the match settings.
  virtual bool leaveGround() { return false; }
  /// Starts the match that the menu has set up; false where the menu is to start it itself.
  virtual bool startMatch() { return false; }
  virtual PowerPlays powerPlays(const GameMode& rules) const;
  /// What the places of advertisements end with while it is played: "_Tour".
  virtual std::string_view adSuffix() const { return {}; }

  // The match.
  /// What differs from a plain one while it is played.
  struct Play {
    /// It is saved with each ball, and can be taken up again.
    bool isKept = true;
    /// Of a full match the first innings alone is played.
    bool isOneInnings = false;
    /// The break after the first innings is its end: it leads back to the menu.
    bool endsAtBreak = false;
    /// Who bats first where nobody tosses a coin; otherwise as it was.
    std::optional<bool> batsFirst{};
    /// The other side has somebody to lead it, who calls and chooses for himself.
    bool hasRival = false;
    /// The target of a chase is set; otherwise an innings is invented for it.
    bool hasTarget = false;
    /// Where the player has no choice.
    std::optional<Kova::Core::Common::ControlType> controls{};
    /// Who has not won yet, or once, bats with some help.
    bool easesFirstMatches = true;
    /// A wicket can be saved also where the player does not choose his batsmen.
    bool savesWickets = false;

    // What stands on the board before the first ball.
    int runs = 0;
    int wicketsLost = 0;
    /// Places in the batting order.
    int striker = 0, runner = 1;
    /// That may still fall; otherwise by the rules.
    std::optional<int> wicketsLeft{};

    /// Boundaries are signalled, and players show what they think of a ball.
    bool hasReactions = true;
    bool hasAnthems = true;
    /// The opening tells of pitch and weather, too.
    bool showsConditions = true;
    /// The score bar counts the overs; otherwise a panel of the mode does.
    bool showsOvers = true;
  };
  virtual Play play() const { return {}; }
  /// What the opening calls it: "Quick Match".
  virtual std::string title() const;
  /// Of the loading screen on the way there and back; otherwise one of several.
  virtual std::string_view loadingPicture() const { return {}; }
  /// All are on the field, in their kits.
  virtual void sidesMade() {}
  /// The first ball is saved under this key.
  virtual void saveBegins(const std::string& /*key*/) {}
  // Places in the bowling order: who opens, and who has the next over where nobody chooses.
  virtual int openingBowler(const Team& /*side*/) const { return 0; }
  virtual int nextBowler(const Team& side, const Over& over) const;

  // Its end.
  /// The last ball is scored, and the summary may be a minute away. A mode whose matches are not kept writes down now
  /// what must survive a game that is closed before; `matchDecided` comes all the same.
  virtual void resultKnown(const MatchResult& /*result*/) {}
  /// The match is decided, and not yet paid: keeps its result, and adds what it means for a series. A mode with a rule
  /// of its own for winning puts the verdict right.
  virtual void matchDecided(MatchResult& /*result*/) {}
  /// True where the mode pays its matches itself, and reports them.
  virtual bool paysItself() const { return false; }
  /// The economy answers with the reward inside this call.
  virtual void pay(const MatchResult& result);
  /// What the player is after. The economy asks for it after `matchDecided`, to pay its tickets.
  virtual Trophy trophy() const { return {}; }

  /// What the pause screen offers, and how a match is left from there. At first: one that is kept.
  struct Pause {
    std::string_view exitCaption = "Save & exit";
    /// Where leaving loses the match; otherwise nobody asks.
    std::string_view question = {}, title = {};
    /// What stands above the way out: until when a kept match can be gone on with, where that ends.
    std::string note{};
    std::string_view adSpot = "Pause", exitAdSpot = "SaveAndExit";
    /// The computer may play on, and a captain declare.
    bool playsOn = true;
    bool playsAgain = false;
  };
  virtual Pause pause() const { return {}; }
  /// Its own panel, filled, in place of the common one.
  virtual engine::ui::Widget* pausePanel() { return nullptr; }

  /// Shows the common summary, or a screen in its place.
  virtual void showResult(MatchSummary& summary);
  /// Back to the menu, from the pause screen or from the summary of a match that `isOver`.
  virtual void matchLeft(bool /*isOver*/) {}
  /// The menu is back after a match: opens the mode's own screen.
  virtual void reopen() {}

  /// How often the match that the user has just lost may be played again, each time for a video.
  virtual int replaysLeft() const { return 0; }
  /// Takes one of them, and begins the match anew as if it had never been played.
  virtual void playAgain() {}
  /// From the pause screen, where `playsAgain` offers it: the match begins anew.
  virtual void restart() {}

  /// What the analytics call that to which its matches belong.
  struct Names {
    std::string tournament, tour, league;
    std::string level = "1";
    bool isRetried = false;
  };
  virtual Names names() const { return {}; }
  /// The one tournament, tour or campaign to which the match belongs.
  virtual std::string competition() const { return {}; }
  /// Tests alone: all are in whites from the menu on.
  virtual bool isOfTests() const { return false; }
};
