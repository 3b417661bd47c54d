#include "film.hpp"

#include <fmt/format.h>

#include <filesystem>
#include <utility>

#include "engine/graphics/camera.hpp"
#include "engine/graphics/quality.hpp"
#include "engine/scene.hpp"
#include "engine/text.hpp"
#include "engine/time.hpp"
#include "match/match.hpp"
#include "nets.hpp"
#include "score/over_management.hpp"

namespace nets {

std::vector<const engine::Animator*> figures() {
  std::vector<const engine::Animator*> found;
  for (const engine::Animator* man : engine::currentScene().root().allBelow<engine::Animator>(false))
    if (man->isFigure()) found.push_back(man);
  return found;
}

void playMatches(ControlType controls, int matches, int overs, const std::function<void(const Moment&)>& look) {
  constexpr int kLongestOver = 60 * 600;  // in frames
  if (matches == 0) return;
  Practice practice(controls);
  for (int i = 1; i <= matches; ++i) {
    if (i > 1) practice.openMatch();
    const OverManagement& scorer = *Match::mmd->firstInnings()->overManager;
    int frame = 0;
    engine::runUntil(
        [&] {
          const float seconds = static_cast<float>(++frame) * engine::time::kFrame;
          look({i, frame, 0, fmt::format("match {}, {} overs, {:.2f} s", i, scorer.oversStatusString(), seconds)});
          return scorer.totalOvers() >= overs;
        },
        kLongestOver * overs);
  }
}

void batInMatches(ControlType controls, int matches, int overs, const std::function<void(const Moment&)>& look) {
  using Kova::Core::BattingSystem::SHOT_TYPE;
  if (matches == 0) return;
  Practice practice(controls);
  for (int i = 1; i <= matches; ++i) {
    if (i > 1) practice.openMatch();
    engine::Random random(static_cast<std::uint64_t>(i));
    int frame = 0;
    for (int ball = 1; ball <= 6 * overs; ++ball) {
      practice.nextBall();
      const engine::Ref<EachFrame> frames = Match::mmd->object.add<EachFrame>();
      frames->look = [&] { look({i, ++frame, 0, fmt::format("match {}, ball {}", i, ball)}); };
      const auto kind = random.pick<SHOT_TYPE>({SHOT_TYPE::BLOCK, SHOT_TYPE::DRIVE, SHOT_TYPE::LOFT});
      const engine::vec2 way = pullTowards(static_cast<float>(random.range(-170, 170)));
      playBall(
          drawError(random), [&] { makeStroke(controls, kind, way); }, [&] { prepareStroke(controls, kind, way); });
      practice.nextBall();  // until the ball has been scored
      if (frames) frames->destroy();
    }
  }
}

Film::Film(std::string folder, Options options) : folder_(std::move(folder)), options_(std::move(options)) {
  std::filesystem::create_directories(folder_);
  isOpen_ = window_.open({.width = 640, .height = 640, .offscreen = true});
  engine::setHeadless(true);  // or the match would show other cutscenes
}

void Film::want(Moment moment, std::string name) {
  if (scenes_.size() < kMost) scenes_.push_back({std::move(moment), std::move(name)});
}

void Film::take(const Moment& now) {
  for (std::size_t i = 0; i < scenes_.size(); ++i) {
    const auto& [moment, name] = scenes_[i];
    const int later = now.frame - moment.frame;
    if (now.match != moment.match || later < -options_.before || later > options_.after || later % options_.every != 0)
      continue;
    const auto men = figures();
    if (moment.man > 0 && moment.man <= men.size())
      takeOne(*men[moment.man - 1], fmt::format("{} {}", i + 1, name), (later + options_.before) / options_.every);
  }
}

void Film::takeOne(const engine::Animator& animator, const std::string& name, int number) {
  if (!isOpen_) return;
  engine::setQualityLevel(0);
  const engine::Pose man = animator.placeSeen();
  for (const float side : options_.sides) {
    auto& eye = *new engine::Object("eye", &engine::currentScene().root());
    const engine::vec3 middle = man.position + engine::kUp;
    eye.setPosition(middle + man.rotation * engine::euler({0, side, 0}) * engine::kForward * 6.0f + engine::kUp * 0.6f);
    eye.lookAt(middle);
    auto& camera = eye.add<engine::Camera>();
    camera.fieldOfView = options_.fieldOfView;
    camera.order = 99;
    window_.draw();
    const std::string from = options_.sides.size() > 1 ? fmt::format(" {}", side) : "";
    window_.writePng(fmt::format("{}/{}{} {:02}.png", folder_, engine::text::replaced(name, "->", "to"), from, number));
    eye.destroy();
  }
}

}  // namespace nets
