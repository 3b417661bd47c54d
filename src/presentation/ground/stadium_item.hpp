#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/component.hpp"
#include "engine/ui/controls.hpp"
#include "presentation/ground/stadium_info.hpp"

/// One tile of the choice of grounds, with its price. Where the ground is not on the device yet, it is downloaded here.
class StadiumItem : public engine::Component {
 public:
  std::shared_ptr<StadiumInfo> info;
  engine::Ref<engine::ui::Image> progressBar = part<engine::ui::Image>("progressBar");
  engine::Ref<engine::ui::Text> progressText = part<engine::ui::Text>("progressText");
  engine::Ref<engine::ui::Widget> GO_ProgressBar = part<engine::ui::Widget>("progress");
  engine::Ref<engine::ui::Widget> GO_Download = part<engine::ui::Widget>("download");

  void SetUI(const engine::ui::Sprite& stadiumPreview, std::shared_ptr<StadiumInfo> stadium, bool enableBtn,
             bool isMpMode);
  /// "NIGHT": as the ground will be seen.
  void showSky(std::string_view time);
  /// As the chosen one, or not.
  void mark(bool isChosen);

  void OnClick();
  void OnSelect();
  void DownloadAssetBundle();
  /// As before a download.
  void ResetUI();

 private:
  /// A download needs no more than the record.
  template <class Widget>
  Widget* part(std::string_view name) const {
    return dynamic_cast<Widget*>(object.find(name));
  }
  void showPrice(bool isMpMode);
  void showDownload();
};
