#pragma once

#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// The loading screen between two scenes. It shows a picture, the progress, and messages about the preparations at the
/// ground.
class LoadingScreenManager : public engine::Single<LoadingScreenManager> {
 public:
  /// Loads the next scene, which replaces this one.
  void next(std::string_view nextscene, std::string_view lastloadedlevel);

 private:
  void wake() override;
  void start() override;
  std::string picture() const;
  engine::Routine showMessages();
  engine::Routine DisplayLoadingScreen(std::string target);
  void showProgress(int loadProgress);

  engine::ui::Image& loadingSplash = widget<engine::ui::Image>("loadingSplash");
  engine::ui::Widget& background = widget<engine::ui::Widget>("background");
  engine::ui::Widget& progressBar = widget<engine::ui::Widget>("progressBar");
  engine::ui::Widget& fillBar = widget<engine::ui::Widget>("fillBar");
  engine::ui::Text& percentage = widget<engine::ui::Text>("percentage");
  engine::ui::Text& loadingMessageText = widget<engine::ui::Text>("loadingMessage");
  engine::ui::Widget& ZCLSplash = widget<engine::ui::Widget>("ZCLSplash");
};
