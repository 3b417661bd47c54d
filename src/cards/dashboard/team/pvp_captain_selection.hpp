#pragma once

#include <string>

#include "cards/dashboard/team/team_draft.hpp"
#include "engine/component.hpp"

/// Shows the eleven. A press on a card makes that man the captain.
class PvPCaptainSelection : public engine::Component {
 public:
  /// `draft` must exist for as long as the selection is shown.
  void show(TeamDraft& draft);
  void UpdateCaptainCard(const std::string& playerName);

 private:
  void start() override;
  void InitSelectedPlayerCard();

  TeamDraft* draft_ = nullptr;
};
