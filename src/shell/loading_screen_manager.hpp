#pragma once

#include <string>
#include <string_view>

#include "engine/single.hpp"
#include "engine/ui/widget.hpp"

/// The scene between two others: a picture, how far the next one is, and what the ground is up to meanwhile.
class LoadingScreenManager : public engine::Single<LoadingScreenManager> {
 public:
  /// Brings up the next scene, which takes this one's place.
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
