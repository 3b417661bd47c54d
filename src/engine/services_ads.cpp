#include "engine/services_ads.hpp"

#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "engine/ui/controls.hpp"

namespace engine::ads {

namespace {

/// The card's own life: it counts down, and then waits to be closed.
class AdCard : public Component {
 public:
  static Ref<AdCard> showing;

  std::function<void()> closed;

 private:
  void wake() override {
    showing = this;
    close.pressed.join(*this, &AdCard::end);
    run(countDown());
  }
  Routine countDown() {
    close.interactable = false;
    for (int left = kLength; left > 0; --left) {
      close.text = std::to_string(left);
      co_await realSeconds(1);
    }
    close.text = "Close";
    close.interactable = true;
  }
  void end() {
    const auto then = std::move(closed);
    hold.release();
    object.destroy();
    if (then) then();
  }

  ui::Button& close = widget<ui::Button>("closeAd");
  time::Hold hold{"advertisement"};
};
Ref<AdCard> AdCard::showing;

}  // namespace

ENGINE_COMPONENT(AdCard)

bool show(std::function<void()> closed) {
  if (isShowing()) return false;
  build("ad_card", currentScene().root()).component<AdCard>().closed = std::move(closed);
  return true;
}

bool isShowing() { return static_cast<bool>(AdCard::showing); }

}  // namespace engine::ads
