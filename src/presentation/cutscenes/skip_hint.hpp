#pragma once

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// Says that a tap ends what is being shown, as long as that waits for one.
class SkipHint : public engine::Single<SkipHint> {
 public:
  /// In each frame in which a tap would count.
  static void show();

 private:
  void lateUpdate() override;

  engine::ui::Widget& hint = widget<engine::ui::Widget>("skipHint");
  bool isWanted = false;
};
