#include "shell/widgets/dynamic_scroll_view.hpp"

#include "engine/scene.hpp"
#include "shell/widgets/widgets_below.hpp"

ENGINE_COMPONENT(ScrollItem)
ENGINE_COMPONENT(DynamicScrollView)

void DynamicScrollView::AddNewElement(int place, std::string_view userName, std::string_view scoreValue) {
  static constexpr const char* kShields[] = {"icon/medalGold", "icon/medalSilver", "icon/medalBronze"};
  ScrollItem& row = engine::build("leaderboard_row", scrollContent).component<ScrollItem>();
  if (place >= 1 && place <= 3) {
    row.shield.sprite = kShields[place - 1];
    row.shield.show();
    row.indexText.colour = engine::ui::rgba(0, 0, 0);
  }
  row.indexText.text = std::to_string(place);
  row.userNameText.text = userName;
  row.scoreValueText.text = scoreValue;
}

void DynamicScrollView::ClearOldElement() { destroyChildren(scrollContent); }
