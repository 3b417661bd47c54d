#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/event.hpp"
#include "engine/single.hpp"
#include "engine/ui/lists.hpp"
#include "match/match_conditions.hpp"
#include "presentation/ground/stadium_info.hpp"

class HorizontalButtonsLayout;
class StadiumItem;
class StadiumUnlockPanel;

/// Where, on what pitch and at what time of day the match is played. A locked ground costs coins each time. The lobby
/// of realtime matches shows it too, with the grounds that come with the game, all free.
class StadiumSelector : public engine::Single<StadiumSelector> {
 public:
  using Action = std::function<void()>;
  using Row = HorizontalButtonsLayout;

  // The choice.
  StadiumInfo _currentSelectedStadium;
  PitchType _stadiumPitchCondition;
  MatchTime _stadiumMatchCondition;
  bool isMpMode = false;
  /// "" while nothing is to be paid.
  std::string selectedCurrencyForUnlocking;

  /// With the index of the button.
  engine::Event<int> OnSelectDnModeCallback, OnPitchSelectionCallback;
  engine::Event<StadiumItem&> OnSelectStadiumCallback;

  void Show(const std::function<void(int)>& OnSelectDNmode = {}, const std::function<void(int)>& OnSelectPitch = {},
            const std::function<void(StadiumItem&)>& OnSelectStadium = {}, Action OnNext = {}, bool isMpMode = false,
            bool hasAuthorityToInput = true);
  void SetStadium(std::string_view id);
  // Positions count all tiles, and are the same on every device. None where there is no such ground on offer.
  int positionOf(const StadiumItem& item) const;
  StadiumItem* itemAt(int position) const;
  StadiumItem* GetStadiumItem(std::string_view stadiumId) const;
  void OnSelect(StadiumItem& item);
  void setPitchCondition(int index);
  void setDNMode(int index);

  void OnClickNext();
  void OnClickBack();
  void NextButtonSFX();
  /// After the unlock panel has been confirmed.
  void unlock(std::string_view currency);
  void loadToMainGame();
  /// As the match begins. False where a price was not paid.
  bool WalletDeduction();

  // Moves the tiles.
  void nextElement(float value);
  void previousElement(float value);
  void show();
  void hide();

 private:
  void disable() override;

  Row& row(std::string_view name) const;
  void offer(std::string_view name, void (StadiumSelector::*chosen)(int), int selected, bool isOpen);
  void showTiles(bool hasAuthorityToInput);
  void makeTiles();
  bool isFree() const;

  engine::ui::Scroll& content = widget<engine::ui::Scroll>("stadiums");
  engine::ui::Button& back = widget<engine::ui::Button>("back");
  engine::Object& unlockPanel = anchor("unlockPanel");
  std::vector<engine::Ref<StadiumItem>> allStadiumsItems;
  /// The last tile of the row.
  Action onNext;
};
