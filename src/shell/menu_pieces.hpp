#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "engine/component.hpp"
#include "engine/single.hpp"
#include "engine/ui/controls.hpp"

/// Makes a heavy screen below its own object when it is first asked for. The template is an attribute of the scene
/// file.
class InstantiateScreen : public engine::Component {
 public:
  void InstantiatePrefab();

 protected:
  void configure(const engine::Attributes& attributes) override { prefab = attributes("template"); }

 private:
  std::string prefab;
  bool instantiateOnlyOnce = false;
};

class InstantiateSettingScreen : public engine::Single<InstantiateSettingScreen, InstantiateScreen> {
 public:
};

class InstantiateStadiumSelection : public engine::Single<InstantiateStadiumSelection, InstantiateScreen> {
 public:
  /// Makes it, if it is not there yet, and shows it.
  void InstantiatePrefab();
  void show();
  void hide();
};

/// Makes its screen as it starts, and hides itself with it.
class InstantiateStadiumScreen : public InstantiateScreen {
  void start() override;
};

/// Pages of which the back key shows the one before.
class DeviceKeyListener : public engine::Component {
 public:
  engine::Ref<engine::Object> Now;
  std::vector<engine::Ref<engine::Object>> pages;

  void SetPrev(engine::Object& page);
  void SetNow(engine::Object& page) { Now = page; }
  void GoBack();
};

/// Four pictures to leaf through.
class PopupHandler : public engine::Component {
 public:
  using Action = std::function<void()>;

  /// Opens on the page that was seen last. The actions of earlier calls stay.
  void Show(Action closed);
  void OnHide();
  void onNextClick() { turn(1); }
  void onPrevClick() { turn(-1); }
  bool IsVisible() const { return object.isShown(); }

 private:
  void turn(int pages);

  engine::ui::Button& BtnNext = widget<engine::ui::Button>("next");
  engine::ui::Button& BtnPrev = widget<engine::ui::Button>("previous");
  engine::ui::Image& infoImg = widget<engine::ui::Image>("page");
  std::vector<engine::ui::Button*> dotsimages = widgets<engine::ui::Button>("dot");
  std::vector<Action> OnClose;
  int counter = 0;
};
