#pragma once

#include <string>

#include "engine/component.hpp"
#include "pvp/dashboard/team/team_draft.hpp"

/// The eleven, of whom a press makes one the captain.
class PvPCaptainSelection : public engine::Component {
 public:
  /// This eleven must outlive the showing.
  void show(TeamDraft& draft);
  void UpdateCaptainCard(const std::string& playerName);

 private:
  void start() override;
  void InitSelectedPlayerCard();

  TeamDraft* draft_ = nullptr;
};
