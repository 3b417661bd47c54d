#include "engine/input.hpp"

#include <algorithm>
#include <map>
#include <set>

#include "engine/time.hpp"
#include "engine/ui/ui.hpp"

namespace engine::input {
namespace {

struct Report {
  int finger;
  TouchPhase phase;
  vec2 position;
};
struct Finger {
  Touch touch;
  int framesAtRest = 0;
};
struct Keys {
  std::set<std::string, std::less<>> pressed, held, released;
  std::string typed;
  float wheel = 0;
  bool back = false;
};

std::vector<Report> reports;
std::vector<Finger> fingers;
std::vector<Touch> currentTouches;
Keys reported, now;
vec2 mouse{0};
vec2 screen{1280, 720};
float dotsPerInch = 160;

bool isOver(const Touch& touch) { return touch.phase == TouchPhase::ended || touch.phase == TouchPhase::cancelled; }

void apply(Finger& finger, const Report& report) {
  Touch& touch = finger.touch;
  ++finger.framesAtRest;
  touch.movement = report.phase == TouchPhase::began ? vec2(0) : report.position - touch.position;
  touch.timeStep = static_cast<float>(finger.framesAtRest) * time::kFrame;
  touch.position = report.position;
  touch.phase = report.phase;
  finger.framesAtRest = 0;
}

/// The next phase of each finger that has one; further ones wait for the next frames, except that movements add up.
void takeReports() {
  std::erase_if(fingers, [](const Finger& finger) { return isOver(finger.touch); });
  std::set<int> done;
  std::vector<Report> later;
  for (const Report& report : reports) {
    auto finger =
        std::find_if(fingers.begin(), fingers.end(), [&](const Finger& f) { return f.touch.finger == report.finger; });
    const bool first = !done.contains(report.finger);
    if (first && finger == fingers.end()) {
      if (report.phase != TouchPhase::began) continue;
      finger = fingers.insert(fingers.end(), Finger{});
      finger->touch.finger = report.finger;
    }
    const bool waits = std::any_of(later.begin(), later.end(), [&](auto& r) { return r.finger == report.finger; });
    if (first) {
      apply(*finger, report);
      done.insert(report.finger);
    } else if (!waits && report.phase == TouchPhase::moved && finger->touch.phase == TouchPhase::moved) {
      finger->touch.movement += report.position - finger->touch.position;
      finger->touch.position = report.position;
    } else {
      later.push_back(report);
    }
  }
  reports = std::move(later);
  for (Finger& finger : fingers) {
    if (done.contains(finger.touch.finger)) continue;
    finger.touch.phase = TouchPhase::stationary;
    finger.touch.movement = vec2(0);
    finger.touch.timeStep = time::kFrame;
    ++finger.framesAtRest;
  }
}

}  // namespace

const std::vector<Touch>& touches() { return currentTouches; }
vec2 pointer() { return mouse; }

bool takeBack() { return std::exchange(now.back, false); }
bool backPressed() { return now.back; }

bool keyPressed(std::string_view key) { return now.pressed.contains(key); }
bool keyHeld(std::string_view key) { return now.held.contains(key); }
const std::string& typed() { return now.typed; }
float wheelMovement() { return now.wheel; }

vec2 screenSize() { return screen; }
float dpi() { return dotsPerInch; }

void touch(int finger, TouchPhase phase, vec2 position) {
  reports.push_back({finger, phase, position});
  if (finger == 0) mouse = position;
}
void movePointer(vec2 position) { mouse = position; }
void cancelTouches() {
  std::map<int, vec2> down;
  for (const Finger& finger : fingers)
    if (!isOver(finger.touch)) down[finger.touch.finger] = finger.touch.position;
  for (const Report& report : reports) down[report.finger] = report.position;
  for (const auto& [finger, position] : down) reports.push_back({finger, TouchPhase::cancelled, position});
}
void pressKey(std::string_view key) {
  reported.pressed.emplace(key);
  if (key == "escape") reported.back = true;
}
void releaseKey(std::string_view key) { reported.released.emplace(key); }
void pressBack() { reported.back = true; }
void type(std::string_view text) { reported.typed += text; }
void wheel(float notches) { reported.wheel += notches; }
void setScreen(vec2 pixels, float dpi) {
  screen = pixels;
  dotsPerInch = dpi;
}

void beginFrame() {
  takeReports();
  currentTouches.clear();
  for (const Finger& finger : fingers) currentTouches.push_back(finger.touch);

  reported.held = std::move(now.held);
  now = std::exchange(reported, {});
  now.held.insert(now.pressed.begin(), now.pressed.end());
  for (const std::string& key : now.released) now.held.erase(key);

  ui::step();
}

void reset() {
  reports.clear();
  fingers.clear();
  currentTouches.clear();
  reported = now = {};
}

}  // namespace engine::input
