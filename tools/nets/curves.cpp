// Tests and draws the curves that the ball play uses. Three of them follow from physics and are fitted to it. The
// others were chosen by hand.

#include <fmt/format.h>

#include <functional>

#include "ballplay/bowling/ball_deliverer.hpp"
#include "engine/animation/curve.hpp"
#include "engine/physics/physics.hpp"
#include "engine/scene.hpp"
#include "nets.hpp"

namespace nets {

using engine::Curve;
using engine::vec2;
using engine::vec3;
using namespace Kova::Core::BowlingSystem;

namespace {

using Samples = std::vector<vec2>;

// The values that follow from physics.

/// An in-swinger that bounces at this depth of the pitch.
BallPathV2& swingingTo(float z) {
  auto& path = (new engine::Object("path", &engine::currentScene().root()))->add<BallPathV2>();
  path.selectedDelivery = Kova::Core::Common::BallDelivery::IS;
  path.GenerateBallPath({-0.7f, 2.2f, -7}, {-0.2f, 0, z}, 36, 0, BowlerSide::OVERTHEWICKET, BowlerHand::RIGHT, 4, 0);
  return path;
}

/// The way of a real body that starts like this path, until it lands.
std::vector<vec3> flightOf(const BallPathV2& path) {
  engine::Object& ball = *new engine::Object("ball", &engine::currentScene().root());
  auto& body = ball.add<engine::RigidBody>();
  ball.setPosition(path.startPosition);
  body.setVelocity(path.airVelocity);
  body.setSpin({0, path.airSwing, 0});
  std::vector<vec3> places{ball.position()};
  while (places.back().y > 0) {
    body.addForce(path.magnusConstant * glm::cross(body.spin(), body.velocity()));
    engine::stepPhysics(1.0f / 60);
    places.push_back(ball.position());
  }
  ball.destroy();
  return places;
}

/// For each length: the aim with which the ball lands on its marker.
Samples aimSamples() {
  Samples samples;
  for (float z = 1; z <= 10.5f; z += 0.5f) {
    const BallPathV2& path = swingingTo(z);
    const float length = (path.trajectoryAir.endPosition.z - path.pitchEndV.z) / path.maxPitchlength;
    const float beside = flightOf(path).back().x - path.bouncePosition.x;
    samples.emplace_back(length, path.bouncePosSwingCurve.value(length) + beside / (0.65f * path.airSwing));
  }
  return samples;
}

/// How far a ball of good length leaves the straight line from the hand to the bounce.
Samples swingSamples() {
  const BallPathV2& path = swingingTo(5);
  const std::vector<vec3> flight = flightOf(path);
  Samples samples;
  for (std::size_t i = 0; i < flight.size(); i += 2) {
    const float share = static_cast<float>(i) / static_cast<float>(flight.size() - 1);
    const float straight = engine::lerp(flight.front().x, flight.back().x, share);
    samples.emplace_back(share, (straight - flight[i].x) / (0.15f * path.airSwing));
  }
  return samples;
}

/// How high a ball rises that is in the air as long as a throw.
Samples heightSamples() {
  Samples samples;
  for (float distance = 0; distance <= 120; distance += 3) {
    const float time = engine::curve("ball/throw_time").value(distance);
    samples.emplace_back(distance, -engine::kGravity.y * time * time / 8);
  }
  return samples;
}

// Fitting the curves to the samples.

float meanError(const Curve& curve, const Samples& samples) {
  float sum = 0;
  for (const vec2 sample : samples) sum += std::pow(curve.value(sample.x) - sample.y, 2.0f);
  return std::sqrt(sum / static_cast<float>(samples.size()));
}

/// Fits a curve to the samples by least squares, and leaves its keys where they are. The curve is linear in each value
/// and slope, so that each of them has one best step.
Curve fitted(const Curve& curve, const Samples& samples) {
  std::vector<Curve::Key> keys = curve.keys();
  const auto improve = [&](const std::function<void(float)>& change) {
    const Curve before(keys);
    change(1);
    const Curve after(keys);
    float wanted = 0, effect = 0;
    for (const vec2 sample : samples) {
      const float moved = after.value(sample.x) - before.value(sample.x);
      wanted += moved * (sample.y - before.value(sample.x));
      effect += moved * moved;
    }
    change(effect > 0 ? wanted / effect - 1 : -1);
  };
  for (int round = 0; round < 200; ++round)
    for (Curve::Key& key : keys) {
      improve([&key](float step) { key.value += step; });
      improve([&key](float step) { key.out = key.in += step; });
    }
  return Curve(keys);
}

void printFit(std::string_view name, const Samples& samples) {
  const Curve& curve = engine::curve(name);
  const Curve best = fitted(curve, samples);
  fmt::print("{}: {:.3f} from physics; {:.3f} with these keys\n", name, meanError(curve, samples),
             meanError(best, samples));
  for (const Curve::Key& key : best.keys()) fmt::print("  {:g} {:.3f} {:.3f}\n", key.at, key.value, key.in);
}

// Drawing the curves.

struct Chart {
  const char *name, *axes;
  Samples (*physics)() = nullptr;
};
constexpr const char* kTiming = "timing over its error";
constexpr Chart kCharts[]{
    {"batting/timing_easy", kTiming},
    {"batting/easy_low_power", kTiming},
    {"batting/easy_high_power", kTiming},
    {"ball/swing", "swing over the flight", swingSamples},
    {"batting/timing_medium", kTiming},
    {"batting/medium_low_power", kTiming},
    {"batting/medium_high_power", kTiming},
    {"ball/aim_against_swing", "aim over the length", aimSamples},
    {"batting/timing_hard", kTiming},
    {"batting/hard_low_power", kTiming},
    {"batting/hard_high_power", kTiming},
    {"ball/throw_height", "metres up over metres far", heightSamples},
    {"ball/throw_time", "seconds over metres far"},
};

/// Draws a curve into a field of 300 by 220 units at `corner`, with the samples as dots.
std::string drawn(const Chart& chart, const Samples& samples, vec2 corner) {
  constexpr vec2 kSize{250, 140};
  const Curve& curve = engine::curve(chart.name);
  Samples line;
  vec2 most{curve.end(), 0};
  for (float share = 0; share < 1.001f; share += 0.02f) line.emplace_back(share * most.x, curve.value(share * most.x));
  for (const Samples& points : {line, samples})
    for (const vec2 point : points) most.y = std::max(most.y, point.y);
  const auto place = [&](vec2 point) { return vec2(point.x / most.x, 1 - point.y / most.y) * kSize; };

  std::string shapes = fmt::format(
      "<g transform='translate({} {})' font-size='11' fill='#a9b8de'><rect width='250' height='140' fill='#14235a'/>"
      "<text y='-20' font-size='14' fill='white'>{}</text><text y='-6'>{}</text><text x='-30' y='10'>{:.3g}</text>"
      "<text x='230' y='154'>{:g}</text>",
      corner.x + 40, corner.y + 50, chart.name, chart.axes, most.y, most.x);
  for (const vec2 sample : samples)
    shapes += fmt::format("<circle cx='{:.1f}' cy='{:.1f}' r='2' fill='#16b8c9'/>", place(sample).x, place(sample).y);
  shapes += "<polyline fill='none' stroke='#ffc533' stroke-width='2' points='";
  for (const vec2 point : line) shapes += fmt::format("{:.1f},{:.1f} ", place(point).x, place(point).y);
  return shapes + "'/></g>\n";
}

}  // namespace

bool fitCurves(const std::string& file) {
  engine::openEmptyScene();
  BallDeliverer::SetupBallTypes();
  std::string shapes = "<rect width='1220' height='880' fill='#0b1533'/>\n";
  for (int i = 0; const Chart& chart : kCharts) {
    const Samples samples = chart.physics ? chart.physics() : Samples{};
    if (chart.physics) printFit(chart.name, samples);
    shapes += drawn(chart, samples, {i % 4 * 300, i / 4 * 220});
    ++i;
  }
  return writePicture(file, "0 0 1220 880", shapes);
}

}  // namespace nets
