#pragma once

#include <functional>
#include <vector>

#include "auction/franchise.hpp"
#include "engine/component.hpp"
#include "engine/ui/lists.hpp"

namespace VazAuction {

/// Lists the players of the pool on offer and what became of each. Its buttons let the rules decide about all who are
/// left.
class PoolView : public engine::Component {
 public:
  /// Shows a new pool. `closed` is called once, when the user goes on.
  void ShowPoolList(std::function<void()> closed);

  void CloseList();
  void skipPool();
  void StartAutoPopulate();

 private:
  void enable() override;
  void update() override;
  void takePool(const Players& pool);
  void addRow(const DataHolder& player);

  std::vector<const DataHolder*> BackUpPool;
  std::function<void()> closed;

  engine::ui::Text& poolName = widget<engine::ui::Text>("title");
  engine::ui::Scroll& poolPlayerPanel = widget<engine::ui::Scroll>("poolPlayerPanel");
  engine::ui::Button& backbuttonPool = widget<engine::ui::Button>("back");
  /// Shown in place of the back button where there is no way back.
  engine::ui::Image& mark = widget<engine::ui::Image>("mark");
  engine::ui::Button& next = widget<engine::ui::Button>("next");
  engine::ui::Button& autoBuy = widget<engine::ui::Button>("autoBuy");
  engine::ui::Button& SkipPool = widget<engine::ui::Button>("SkipPool");
};

}  // namespace VazAuction
