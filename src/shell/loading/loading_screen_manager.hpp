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

  Image& loadingSplash = widget<Image>("loadingSplash");
  Widget& background = widget<Widget>("background");
  Widget& progressBar = widget<Widget>("progressBar");
  Widget& fillBar = widget<Widget>("fillBar");
  Text& percentage = widget<Text>("percentage");
  Text& loadingMessageText = widget<Text>("loadingMessage");
  Widget& ZCLSplash = widget<Widget>("ZCLSplash");
};
