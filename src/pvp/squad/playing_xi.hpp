#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "pvp/card_records.hpp"

/// An eleven while the player puts it together, by the keys of his cards.
class PlayingXI {
 public:
  /// What he is told.
  struct Refusal {
    const char* title;
    const char* text;
  };

  /// Empty while there is none.
  std::string captain;

  PlayingXI() = default;
  /// Of those for whom he has a card.
  explicit PlayingXI(const Strategy& saved);

  /// In batting order.
  const std::vector<std::string>& team() const { return team_; }
  bool isFull() const { return team_.size() == Strategy::kEleven; }
  bool has(std::string_view keyname) const;
  int count(std::string_view role) const;
  /// As players read it: "3/11", red until there are enough.
  static std::string counter(int players, int most, bool isEnough);

  /// Why there is no place for him; none where there is one.
  std::optional<Refusal> noPlaceFor(std::string_view keyname) const;
  /// False, and nothing changes, for somebody whom the game does not know.
  bool add(std::string_view keyname);
  void remove(std::string_view keyname);
  /// They bat in each other's place.
  void swap(std::string_view one, std::string_view other);

  /// The first rule that keeps it from playing; none where it can.
  std::optional<Refusal> brokenRule() const;
  Strategy strategy() const;

 private:
  std::vector<std::string> team_, savedBowlingOrder_;
};
