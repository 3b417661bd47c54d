#include "core/asset_bundle_base.hpp"

#include "core/dialogs/modal_panel.hpp"
#include "engine/services_packs.hpp"

engine::Routine AssetBundleBase::askForMobileData(std::shared_ptr<engine::PackRequest> request,
                                                  std::function<void()> declined) {
  const auto waits = [&request] { return request->isWaitingForWifi(); };
  co_await engine::until([&] { return !waits() || !ModalPanel::Instance().isShowing(); });
  if (waits())
    ModalPanel::Instance().Choice(
        "There is no Wi-Fi. Download over mobile data?", [request] { request->allowMobileData(); }, declined,
        "DOWNLOAD", "WAIT");
  co_await engine::until([&] { return !waits(); });
}
