#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

class Player;
class Team;

/// The strip below a close-up: a player's name and a few of his figures.
class FiguresCard : public engine::Single<FiguresCard> {
 public:
  struct Figure {
    std::string_view what;
    std::string value;
  };
  struct Content {
    const Team& side;
    std::string name, line;
    std::vector<Figure> figures;
  };

  void show(const Content& content);
  void hide();

 private:
  void wake() override;

  engine::ui::Widget& card = widget<engine::ui::Widget>("card");
  engine::ui::Image& countryImage = widget<engine::ui::Image>("countryImage");
  engine::ui::Widget& countryImageBg = widget<engine::ui::Widget>("countryImageBg");
  engine::ui::Text& playerName = widget<engine::ui::Text>("playerName");
  engine::ui::Text& playerLine = widget<engine::ui::Text>("playerLine");
  std::vector<engine::ui::Widget*> figures = widgets<engine::ui::Widget>("figure");
  std::vector<engine::ui::Text*> whats = widgets<engine::ui::Text>("what");
  std::vector<engine::ui::Text*> values = widgets<engine::ui::Text>("value");
};
