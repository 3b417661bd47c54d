// Looks for men who stand or run in each other's bodies while a camera shows them, and for those who fill its picture
// without their heads.

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "app/match_choice.hpp"
#include "engine/animation/animator.hpp"
#include "engine/end_game.hpp"
#include "engine/graphics/camera.hpp"
#include "engine/log.hpp"
#include "engine/random.hpp"
#include "engine/scene.hpp"
#include "engine/time.hpp"
#include "engine/ui/ui.hpp"
#include "engine/window.hpp"
#include "fielding/player.hpp"
#include "fielding/player_renderer.hpp"
#include "film.hpp"
#include "hud/match_summary.hpp"
#include "match/match.hpp"
#include "match/umpires/leg_umpire.hpp"
#include "match/umpires/umpire.hpp"
#include "nets.hpp"
#include "presentation/cameras/record_manager.hpp"
#include "presentation/cutscenes/cut_scene_manager.hpp"
#include "score/player_data.hpp"
#include "start/game_services.hpp"
#include "teams/team.hpp"

namespace nets {

using engine::Animator;
using engine::Joint;
using engine::vec3;

namespace {

/// A ball that fills a part of the body, or of the bat. Its middle is seen from a joint, in metres.
struct Flesh {
  Joint joint;
  vec3 at;
  float radius;
};
// The trunk and the head, the legs, the arms, and last a bat in each hand.
constexpr std::array kBody =
    std::to_array<Flesh>({{Joint::hips, {0, 0, 0}, 0.14f},           {Joint::spine, {0, 0, 0}, 0.13f},
                          {Joint::chest, {0, 0.08f, 0}, 0.13f},      {Joint::chest, {0.10f, 0.14f, 0}, 0.10f},
                          {Joint::chest, {-0.10f, 0.14f, 0}, 0.10f}, {Joint::head, {0, 0.09f, 0}, 0.09f},
                          {Joint::thighR, {0, -0.12f, 0}, 0.08f},    {Joint::thighL, {0, -0.12f, 0}, 0.08f},
                          {Joint::thighR, {0, -0.28f, 0}, 0.07f},    {Joint::thighL, {0, -0.28f, 0}, 0.07f},
                          {Joint::shinR, {0, 0, 0}, 0.055f},         {Joint::shinL, {0, 0, 0}, 0.055f},
                          {Joint::shinR, {0, -0.20f, 0}, 0.05f},     {Joint::shinL, {0, -0.20f, 0}, 0.05f},
                          {Joint::footR, {0, 0, 0}, 0.045f},         {Joint::footL, {0, 0, 0}, 0.045f},
                          {Joint::armR, {0, -0.05f, 0}, 0.05f},      {Joint::armL, {0, -0.05f, 0}, 0.05f},
                          {Joint::armR, {0, -0.18f, 0}, 0.045f},     {Joint::armL, {0, -0.18f, 0}, 0.045f},
                          {Joint::forearmR, {0, 0, 0}, 0.04f},       {Joint::forearmL, {0, 0, 0}, 0.04f},
                          {Joint::forearmR, {0, -0.13f, 0}, 0.035f}, {Joint::forearmL, {0, -0.13f, 0}, 0.035f},
                          {Joint::batR, {0, -0.35f, 0}, 0.05f},      {Joint::batR, {0, -0.50f, 0}, 0.05f},
                          {Joint::batR, {0, -0.65f, 0}, 0.05f},      {Joint::batL, {0, -0.35f, 0}, 0.05f},
                          {Joint::batL, {0, -0.50f, 0}, 0.05f},      {Joint::batL, {0, -0.65f, 0}, 0.05f}});
constexpr std::size_t kChest = 2, kHead = 5, kBats = kBody.size() - 6, kArms = kBats - 8;

/// A man in the picture.
struct Seen {
  const Animator* man;
  std::string name;  // "wicketkeeper", "Runner", "umpire"
  vec3 hips{0};
  std::array<vec3, kBody.size()> body;
  bool rejoices, holdsRight = false, holdsLeft = false;

  explicit Seen(const Animator& animator)
      : man(&animator),
        name(&animator == Umpire::ump->animator.get() ? "umpire" : "leg umpire"),
        rejoices(animator.expression() == engine::Expression::joy) {
    const engine::FigurePose& joints = animator.pose();
    const engine::Pose model = animator.placeSeen();
    hips = model.apply(joints[Joint::hips].position);
    for (std::size_t i = 0; i < kBody.size(); ++i) body[i] = model.apply(joints[kBody[i].joint].apply(kBody[i].at));
    for (const engine::Object* at = &animator.object; at; at = at->parent())
      if (const Player* player = at->get<Player>()) {
        name = player->data->playerRole;
        holdsRight = player->pRenderer->rightHandbat.isShown();
        holdsLeft = player->pRenderer->leftHandbat.isShown();
      }
  }

  bool has(std::size_t part) const { return part < kBats || (part < kBats + 3 ? holdsRight : holdsLeft); }

  /// How many metres deep the bodies are in each other. Men who rejoice together may lay their arms round each other.
  float isIn(const Seen& other) const {
    constexpr float kReach = 2.5f;  // metres between the hips of two men who can touch each other
    if (glm::distance(hips, other.hips) > kReach) return 0;
    const std::size_t parts = rejoices && other.rejoices ? kArms : kBody.size();
    float deepest = 0;
    for (std::size_t i = 0; i < parts; ++i)
      for (std::size_t j = 0; j < parts; ++j)
        if (has(i) && other.has(j) && (i < kBats || j < kBats))  // two bats may cross
          deepest = std::max(deepest, kBody[i].radius + kBody[j].radius - glm::distance(body[i], other.body[j]));
    return deepest;
  }

  /// True if his trunk is large in the picture, and his head above it.
  bool isBeheaded(const engine::Camera& camera) const {
    constexpr float kLarge = 0.3f;  // of the height of the picture, from the hips to the head
    const vec3 head = camera.toViewport(body[kHead]), chest = camera.toViewport(body[kChest]),
               low = camera.toViewport(hips);
    const auto isIn = [](vec3 at) { return at.z > 0 && std::min(at.x, at.y) > 0 && std::max(at.x, at.y) < 1; };
    return (isIn(chest) || isIn(low)) && head.y > 1 && head.y - low.y > kLarge;
  }
};

std::string sceneNow() {
  const auto nameOf = [](auto state) { return std::string(InningStates::getStateFromHash(state)); };
  if (RecordManager::Instance->isPlaying) return "replay " + nameOf(RecordManager::Instance->GetRecordedInningState());
  if (CutSceneManager::csm->activeCutScene) return CutSceneManager::csm->activeCutScene->name;
  return Innings::instance ? nameOf(Innings::instance->inningStates()) : "";
}

/// Follows everybody who is in the picture, and notes what lasts longer than a moment.
class Crowding {
 public:
  struct Row {
    int times = 0;
    float longest = 0, deepest = 0;  // seconds and metres
    std::string worstAt;
  };
  std::map<std::string, Row> table;

  void look(const std::string& when) {
    constexpr float kOutside = 85;  // metres from the middle, where those wait who are not needed
    const engine::Camera* camera = engine::Camera::main();
    std::vector<Seen> men;
    if (camera && !engine::isPictureHeld() && engine::ui::sceneSeen().z > 0)
      for (const Animator* man : figures()) {
        const vec3 place = man->placeSeen().position, at = camera->toViewport(place + engine::kUp);
        if (man->object.layer != engine::Object::kUnseen && glm::length(engine::flat(place)) < kOutside && at.z > 0 &&
            std::min(at.x, at.y) > -0.1f && std::max(at.x, at.y) < 1.1f)
          men.emplace_back(*man);
      }
    for (auto& [who, fault] : open_) fault.goesOn = false;
    constexpr float kTouches = 0.03f;  // metres
    for (std::size_t i = 0; i < men.size(); ++i) {
      if (men[i].isBeheaded(*camera)) note(men[i], nullptr, 0, when);
      for (std::size_t j = i + 1; j < men.size(); ++j)
        if (const float deep = men[i].isIn(men[j]); deep > kTouches) note(men[i], &men[j], deep, when);
    }
    std::erase_if(open_, [](const auto& entry) { return !entry.second.goesOn; });
  }

 private:
  struct Fault {
    std::string name, since;
    float seconds = 0;
    bool goesOn = false;
  };

  void note(const Seen& man, const Seen* other, float deep, const std::string& when) {
    constexpr float kMoment = 0.1f;
    Fault& fault = open_[{man.man, other ? other->man : nullptr}];
    if (fault.name.empty()) {
      const auto [one, two] = std::minmax(man.name, other ? other->name : "");
      fault.name = (other ? one + " in " + two : man.name + " without his head") + ", " + sceneNow();
      fault.since = when;
    }
    const bool wasShort = fault.seconds <= kMoment;
    fault.goesOn = true;
    fault.seconds += engine::time::kFrame;
    if (fault.seconds <= kMoment) return;
    Row& row = table[fault.name];
    row.times += wasShort;
    row.deepest = std::max(row.deepest, deep);
    if (fault.seconds <= row.longest) return;
    row.longest = fault.seconds;
    row.worstAt = fault.since;
  }

  std::map<std::pair<const Animator*, const Animator*>, Fault> open_;
};

/// Plays a whole match as `cricket --watch` shows it, and calls `look` with each frame.
void watchMatch(int seed, int overs, const std::function<void(const std::string&)>& look) {
  constexpr int kLongest = 60 * 60 * 60;  // in frames
  engine::endGame();
  engine::matchRandom().reseed(static_cast<std::uint64_t>(seed));
  engine::looseRandom().reseed(static_cast<std::uint64_t>(seed) + 1);
  GameServices::ensure();
  engine::runFrames(60);  // until the configuration is there
  if (!app::startMatch({.overs = overs, .watch = true})) throw std::runtime_error("there is no such match");
  int frame = 0;
  engine::runUntil(
      [&] {
        look(fmt::format("--seed {} --overs {} --at {:.2f}", seed, overs,
                         static_cast<float>(++frame) * engine::time::kFrame));
        return MatchSummary::ms && MatchSummary::ms->isMatchSummaryActive;
      },
      kLongest);
}

}  // namespace

bool findCrowding(int matches, int overs, int first) {
  engine::logPrints = false;
  engine::Window window;  // cutscenes are only shown in one
  if (!window.open({.width = 640, .height = 360, .offscreen = true})) return false;
  Crowding crowding;
  for (int seed = first; seed < first + matches; ++seed)
    watchMatch(seed, overs, [&](const std::string& now) { crowding.look(now); });
  for (const auto& [name, row] : crowding.table)
    fmt::print("{:3} times, {:.2f} s and {:.0f} cm at most: {:55} {}\n", row.times, row.longest, 100 * row.deepest,
               name, row.worstAt);
  return crowding.table.empty();
}

}  // namespace nets
