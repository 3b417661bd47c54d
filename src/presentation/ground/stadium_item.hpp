#pragma once

#include <memory>

#include "engine/component.hpp"
#include "engine/ui/widget.hpp"
#include "presentation/ground/stadium_info.hpp"

/// One tile of the stadium selection screen; so far only what a download shows on it.
class StadiumItem : public engine::Component {
 public:
  std::shared_ptr<StadiumInfo> info;
  engine::Ref<engine::ui::Image> progressBar;
  engine::Ref<engine::ui::Text> progressText;
  engine::Ref<engine::ui::Widget> GO_ProgressBar;
  engine::Ref<engine::ui::Widget> GO_Download;

  /// As before a download.
  void ResetUI() {
    if (info) info->isDownloadInProgress = false;
    if (progressBar) progressBar->fill = 0;
    if (GO_Download) GO_Download->show();
    if (GO_ProgressBar) GO_ProgressBar->hide();
  }
};
