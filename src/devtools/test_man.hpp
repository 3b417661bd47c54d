#pragma once

#include <string>

#include "engine/component.hpp"

class PlayerRenderer;

/// A cricketer in a developer's scene, whom nobody plays: dressed and ready for a role of `PlayerRole`.
class TestMan : public engine::Component {
 public:
  /// As somebody of the first side that there is; the role is still to be worn.
  static void dress(PlayerRenderer& man);

 private:
  void configure(const engine::Attributes& attributes) override;
  void start() override;

  std::string role;
};
