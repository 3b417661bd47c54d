#pragma once

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// Shows all players of the game, one after the other.
class PlayerShowcase : public engine::Component {
 public:
  /// The index of the shown player among all players.
  int playerIndex = 0;

  void nextPlayer() { turn(1); }
  void prevPlayer() { turn(-1); }

 private:
  void start() override;
  void turn(int players);
  void show();

  engine::Object& showPlayerAt = anchor("playerModel");
  Text& playerName = widget<Text>("playerName");
};

/// A picture beside a menu that can be hidden.
class PlayerRenderTextureMenu : public engine::Single<PlayerRenderTextureMenu> {
 public:
  static inline engine::Ref<PlayerRenderTextureMenu>& prt = instance;

  void show() { child.show(); }
  void hide() { child.hide(); }

 private:
  void wake() override { hide(); }

  engine::Object& child = anchor("child");
};

class CharacterMeshes : public engine::Component {};
