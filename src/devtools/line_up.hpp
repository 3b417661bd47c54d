#pragma once

#include <array>
#include <string>

#include "core/forward.hpp"
#include "engine/component.hpp"
#include "engine/ui/controls.hpp"

/// Shows two elevens in two rows, dressed as for a match. They turn slowly, so that faces, names and numbers can be
/// checked.
class LineUp : public engine::Component {
 public:
  /// The ids of the first two sides, with a comma between them.
  static inline std::string sides = "IND,AUS";

  /// Shows the next two sides of the database.
  void nextSides();

 private:
  void start() override;
  void update() override;
  void show(const std::array<std::shared_ptr<Team>, 2>& teams);
  void lineUp(const Team& team, engine::Object& row);

  engine::ui::Toggle& still = widget<engine::ui::Toggle>("still");
  float turned = 0;  // degrees
};
