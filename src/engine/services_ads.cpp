#include "engine/services_ads.hpp"

#include "engine/audio/audio.hpp"
#include "engine/input.hpp"
#include "engine/per_game.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "engine/ui/controls.hpp"

namespace engine::ads {

namespace {

/// Shows one sponsor after the other. Counts down, and then waits to be closed.
class AdCard : public Component {
 public:
  static Ref<AdCard> showing;

  std::function<void()> closed;
  float secondsLeft = 0;

  void countDown() {
    if (secondsLeft <= 0) return;
    secondsLeft -= time::kFrame;
    close.interactable = secondsLeft <= 0;
    close.text = close.interactable ? "Close" : std::to_string(static_cast<int>(secondsLeft) + 1);
  }

 private:
  void wake() override {
    showing = this;
    sponsors[next++ % sponsors.size()]->show();
    close.interactable = false;
    close.pressed.join(*this, &AdCard::end);
    audio::pauseApp(true);
  }
  void end() {
    const auto then = std::move(closed);
    object.destroy();
    if (then) then();
  }
  void destroyed() override { audio::pauseApp(isAppPaused()); }

  static PerGame<std::size_t> next;

  std::vector<ui::Widget*> sponsors = widgets<ui::Widget>("sponsor");
  ui::Button& close = widget<ui::Button>("closeAd");
};
Ref<AdCard> AdCard::showing;
PerGame<std::size_t> AdCard::next;

using Network = std::function<std::optional<std::string>(std::string_view)>;
PerGame<Network> adNetwork;

}  // namespace

ENGINE_COMPONENT(AdCard)

std::optional<std::string> load(std::string_view unit) { return adNetwork ? adNetwork(unit) : "card"; }

void setNetwork(Network other) { adNetwork = std::move(other); }

bool show(std::function<void()> closed, int seconds) {
  if (isShowing()) return false;
  auto& card = build("ad_card", currentScene().root()).component<AdCard>();
  card.closed = std::move(closed);
  card.secondsLeft = static_cast<float>(seconds);
  return true;
}

bool isShowing() { return static_cast<bool>(AdCard::showing); }

void step() {
  input::beginFrame();
  if (AdCard::showing) AdCard::showing->countDown();
}

}  // namespace engine::ads
