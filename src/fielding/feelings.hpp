#pragma once

#include <vector>

#include "engine/maths.hpp"
#include "engine/single.hpp"

class Player;

/// Shows on everybody what a wicket means to him, each a little earlier or later and in his own way. The fielding side
/// cheers, and whoever is near runs to the man who has taken it. The batsmen hang their heads.
///
/// It begins when the ball is dead for the rules, and moves nobody who is still busy with it.
class Feelings : public engine::Single<Feelings> {
 public:
  /// Everybody but the `hero` himself, who has his own clips. Those who are to appeal first begin `later`, in seconds.
  void wicketFell(Player& hero, float later = 0);
  /// For a cutscene: the keeper and those who were near him come running to the `hero`, to his sides and his back as
  /// the camera at `eye` sees him. `room` widens their places for a hero who spreads his arms.
  void gatherBehind(Player& hero, engine::vec3 eye, float room = 1);
  void end();

 private:
  struct Man {
    engine::Ref<Player> player;
    int way;               // of several
    float begins;          // seconds until he has seen it
    float pace = 0;        // metres a second at which he runs to the hero, if he does
    engine::vec3 goal{0};  // from the hero
    float speed = 0;
    bool hasBegun = false, isThere = false;
  };

  void update() override;
  void turnTo(Player& hero);
  void addFielders(float later);
  void addBatsmen();
  void sendNearMen(float farthest);
  void begin(Man& man);
  void run(Man& man);
  engine::vec3 wayAround(const Player& runner, engine::vec3 goal) const;
  engine::vec3 heroAt() const;

  engine::Ref<Player> hero_;
  std::vector<Man> men_;
  float time_ = 0;
  bool isScene_ = false;  // between two balls, for a cutscene
};
