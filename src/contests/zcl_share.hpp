#pragma once

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

enum class SharePoint { FIRST_SCORE, TOP_3, HIGHSCORE, CASH_WIN, HOF_3 };

/// Congratulates the player on a success, and offers to share it.
class ZCLSharePanel : public engine::Component {
 public:
  void Set(SharePoint point);
  void Reveal();

 private:
  Text& Txt_greet = widget<Text>("greet");
  Text& Txt_body = widget<Text>("body");
  Widget& myCanvasGroup = dynamic_cast<Widget&>(object);
};

/// Decides whether to offer sharing. The configuration can switch it off, and some occasions are offered only once.
class ZCLShare : public engine::Single<ZCLShare> {
 public:
  bool IsPopupActive() const { return backdrop.isShown(); }
  void Show(SharePoint point);
  void Share(SharePoint point);
  void Hide(bool backKey);
  void OnClickShare() { Share(sharePoint); }
  void OnClickLater() { Hide(false); }

 private:
  bool isFlagged() const;
  void ShowPanel();

  Widget& backdrop = dynamic_cast<Widget&>(object);
  /// Looked up at each call, because the panel is built after this component.
  ZCLSharePanel& sharePanel() { return object.need("sharePanel").component<ZCLSharePanel>(); }
  SharePoint sharePoint = SharePoint::FIRST_SCORE;
};
