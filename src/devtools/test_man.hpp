#pragma once

#include <string>

#include "engine/component.hpp"

class PlayerRenderer;

/// A cricketer in a developer's scene who takes no part in a match. He is dressed for a role of `PlayerRole`.
class TestMan : public engine::Component {
 public:
  /// Dresses the man like a player of the first side of the database. The caller then chooses the role.
  static void dress(PlayerRenderer& man);

 private:
  void configure(const engine::Attributes& attributes) override { role = attributes("role"); }
  void start() override;

  std::string role;
};
