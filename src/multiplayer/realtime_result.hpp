#pragma once

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// On the summary of a realtime match: the way out opens once the server has had time for the result.
class RealtimeResult : public engine::Single<RealtimeResult> {
 public:
  void awaitServer();

 private:
  void wake() override;

  engine::ui::Button& nextButton = widget<engine::ui::Button>("nextButton");
  /// In its place meanwhile.
  engine::ui::Widget& loadingIcon = widget<engine::ui::Widget>("loadingIcon");
  /// Of the question for a lost connection.
  int retries = 2;
};
