#include "clay.hpp"

#include <algorithm>

namespace clay {

float hollowAt(const Clay& shape, vec3 p, vec3 normal) {
  float sum = 0;
  for (const float out : {0.0025f, 0.006f}) sum += 0.5f * (out - shape(p + normal * out)) / out;
  return sum;
}

std::vector<Spot> spotsOf(const Mesh& mesh, const Clay& shape, int size) {
  const auto side = static_cast<float>(size);
  std::vector<Spot> spots(static_cast<std::size_t>(size) * static_cast<std::size_t>(size));
  for (std::size_t i = 0; i + 2 < mesh.triangles.size(); i += 3) {
    const std::uint32_t* v = &mesh.triangles[i];
    const vec2 a = mesh.uvs[v[0]] * side, b = mesh.uvs[v[1]] * side, c = mesh.uvs[v[2]] * side;
    const float area = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
    if (std::abs(area) < 1e-6f) continue;
    const glm::ivec2 low(glm::max(vec2(0), glm::min(a, glm::min(b, c)) - 1.5f));
    const glm::ivec2 high(glm::min(vec2(side - 1), glm::max(a, glm::max(b, c)) + 1.5f));
    for (int y = low.y; y <= high.y; ++y)
      for (int x = low.x; x <= high.x; ++x) {
        const vec2 p = vec2(x, y) + 0.5f;
        const float u = ((p.x - a.x) * (c.y - a.y) - (c.x - a.x) * (p.y - a.y)) / area;
        const float w = ((b.x - a.x) * (p.y - a.y) - (p.x - a.x) * (b.y - a.y)) / area;
        // Goes a little beyond the edges of the triangle, so that no seams are visible.
        const bool isInside = u >= 0 && w >= 0 && u + w <= 1;
        if (!isInside && (u < -0.2f || w < -0.2f || u + w > 1.2f)) continue;
        Spot& spot = spots[static_cast<std::size_t>(y * size + x)];
        if (spot.known && !isInside) continue;
        spot.at = mesh.positions[v[0]] * (1 - u - w) + mesh.positions[v[1]] * u + mesh.positions[v[2]] * w;
        spot.known = true;
      }
  }
  for (Spot& spot : spots) {
    if (!spot.known) continue;
    for (int i = 0; i < 2; ++i) spot.at -= shape.normal(spot.at) * std::clamp(shape(spot.at), -0.01f, 0.01f);
    spot.normal = shape.normal(spot.at);
    spot.hollow = hollowAt(shape, spot.at, spot.normal);
  }
  return spots;
}

}  // namespace clay
