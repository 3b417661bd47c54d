#pragma once

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"

/// Says that a tap ends what is being shown, as long as that waits for one.
class SkipHint : public engine::Component {
 public:
  /// In each frame in which a tap would count.
  static void show();

 private:
  static engine::Ref<SkipHint> instance;

  void wake() override { instance = this; }
  void lateUpdate() override;

  engine::ui::Widget& hint = widget<engine::ui::Widget>("skipHint");
  bool isWanted = false;
};
