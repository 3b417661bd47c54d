#pragma once

#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// The summary of a realtime match. Its "next" button appears only after the server has had time for the result.
class RealtimeResult : public engine::Single<RealtimeResult> {
 public:
  void awaitServer();

 private:
  void wake() override;

  Button& nextButton = widget<Button>("nextButton");
  /// Shown in place of the button until then.
  Widget& loadingIcon = widget<Widget>("loadingIcon");
  /// How often the user may still try again after a lost connection.
  int retries = 3;
};
