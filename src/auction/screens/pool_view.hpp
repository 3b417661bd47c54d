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

  Text& poolName = widget<Text>("title");
  Scroll& poolPlayerPanel = widget<Scroll>("poolPlayerPanel");
  Button& backbuttonPool = widget<Button>("back");
  /// Shown in place of the back button where there is no way back.
  Image& mark = widget<Image>("mark");
  Button& next = widget<Button>("next");
  Button& autoBuy = widget<Button>("autoBuy");
  Button& SkipPool = widget<Button>("SkipPool");
};

}  // namespace VazAuction
