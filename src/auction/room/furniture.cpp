// What stands in the auction room. People sit and stand at the origin of their things and look along +z.

#include "engine/graphics/mesh.hpp"

using engine::Mesh;
using engine::MeshPtr;
using engine::Pixel;
using engine::vec3;

namespace {

constexpr Pixel kCarpet{19, 22, 50, 255}, kWall{26, 22, 44, 255}, kPanel{50, 30, 21, 255}, kCeiling{16, 17, 27, 255},
    kWood{66, 38, 21, 255}, kDarkWood{36, 21, 14, 255}, kGold{150, 106, 40, 255}, kPaper{188, 186, 178, 255},
    kBlack{14, 15, 19, 255}, kGlass{96, 128, 150, 255}, kSteel{96, 99, 108, 255};

void box(Mesh& to, vec3 centre, vec3 size, Pixel colour) {
  Mesh part;
  part.addBox(centre, size);
  to.append(part, {}, colour);
}
void tube(Mesh& to, vec3 from, vec3 end, float radius, Pixel colour) {
  Mesh part;
  part.addTube(from, end, radius, radius, 16);
  to.append(part, {}, colour);
}

MeshPtr finished(Mesh&& mesh) {
  mesh.calculateNormals(35);
  return std::make_shared<Mesh>(std::move(mesh));
}

constexpr float kHalfWidth = 13, kBack = -9.5f, kFront = 13, kRoomHeight = 6.5f, kStage = 0.6f;

MeshPtr hall() {
  Mesh mesh("auction/hall");
  const float middle = (kBack + kFront) / 2, length = kFront - kBack;
  box(mesh, {0, -0.05f, middle}, {2 * kHalfWidth, 0.1f, length}, kCarpet);
  box(mesh, {0, kRoomHeight + 0.05f, middle}, {2 * kHalfWidth, 0.1f, length}, kCeiling);
  for (const float side : {-1.0f, 1.0f}) {
    box(mesh, {side * (kHalfWidth + 0.05f), kRoomHeight / 2, middle}, {0.1f, kRoomHeight, length}, kWall);
    box(mesh, {side * (kHalfWidth - 0.03f), 0.6f, middle}, {0.08f, 1.2f, length}, kPanel);
    box(mesh, {side * (kHalfWidth - 0.04f), 1.22f, middle}, {0.1f, 0.05f, length}, kGold);
    for (float z = kBack + 1.5f; z < kFront; z += 3)
      box(mesh, {side * (kHalfWidth - 0.1f), kRoomHeight / 2, z}, {0.2f, kRoomHeight, 0.35f}, kDarkWood);
  }
  for (const float end : {kBack, kFront}) {
    const float in = end == kBack ? 1.0f : -1.0f;
    box(mesh, {0, kRoomHeight / 2, end - in * 0.05f}, {2 * kHalfWidth, kRoomHeight, 0.1f}, kWall);
    box(mesh, {0, 0.6f, end + in * 0.03f}, {2 * kHalfWidth, 1.2f, 0.08f}, kPanel);
    box(mesh, {0, 1.22f, end + in * 0.04f}, {2 * kHalfWidth, 0.05f, 0.1f}, kGold);
    for (float x = -12; x <= 12; x += 3)
      box(mesh, {x, kRoomHeight / 2, end + in * 0.1f}, {0.35f, kRoomHeight, 0.2f}, kDarkWood);
  }
  // The stage with two steps, and the frame of its screen.
  box(mesh, {0, kStage / 2, 10.75f}, {19, kStage, 4.5f}, kWood);
  box(mesh, {0, kStage - 0.02f, 8.48f}, {19, 0.06f, 0.06f}, kGold);
  box(mesh, {-6, 0.1f, 8.0f}, {2, 0.2f, 1}, kDarkWood);
  box(mesh, {-6, 0.2f, 8.25f}, {2, 0.4f, 0.5f}, kDarkWood);
  box(mesh, {2.6f, 2.79f, 12.82f}, {6.2f, 3.6f, 0.1f}, kBlack);
  return finished(std::move(mesh));
}

MeshPtr lamps() {
  Mesh mesh("auction/lamps");
  for (const float x : {-8.1f, -2.7f, 2.7f, 8.1f})
    for (float z = -7; z <= 7; z += 3.5f) mesh.addBox({x, kRoomHeight - 0.03f, z}, {2.4f, 0.06f, 0.3f});
  for (const float side : {-1.0f, 1.0f})
    for (float z = kBack + 3; z < kFront; z += 3)
      mesh.addBox({side * (kHalfWidth - 0.08f), 2.6f, z}, {0.1f, 0.7f, 0.14f});
  return finished(std::move(mesh));
}

/// A picture that is visible to a viewer who looks along +z.
MeshPtr screen() {
  Mesh mesh("auction/screen");
  mesh.addQuad({-3, 0, 0}, {-3, 3.375f, 0}, {3, 3.375f, 0}, {3, 0, 0});
  return finished(std::move(mesh));
}

void chair(Mesh& to, float x) {
  box(to, {x, 0.395f, -0.02f}, {0.5f, 0.07f, 0.48f}, kBlack);
  box(to, {x, 0.74f, -0.29f}, {0.46f, 0.52f, 0.05f}, kBlack);
  box(to, {x, 0.74f, -0.32f}, {0.49f, 0.55f, 0.012f}, kGold);
  box(to, {x, 0.74f, -0.34f}, {0.46f, 0.52f, 0.03f}, kBlack);
  for (const float side : {-0.21f, 0.21f})
    for (const float z : {-0.26f, 0.18f}) tube(to, {x + side, 0, z}, {x + side, 0.37f, z}, 0.014f, kSteel);
}

/// A table top with its chairs and what lies on it.
MeshPtr table(const char* name, int seats, float apart) {
  Mesh mesh(name);
  const float width = static_cast<float>(seats) * apart + 0.15f;
  box(mesh, {0, 0.735f, 0.68f}, {width, 0.03f, 0.76f}, kWood);
  for (int i = 0; i < seats; ++i) {
    const float x = (static_cast<float>(i) - static_cast<float>(seats - 1) / 2) * apart;
    chair(mesh, x);
    tube(mesh, {x + 0.3f, 0.75f, 0.82f}, {x + 0.3f, 0.88f, 0.82f}, 0.032f, kGlass);
  }
  return finished(std::move(mesh));
}
MeshPtr franchiseTable() {
  Mesh mesh = *table("auction/table", 5, 0.75f);
  for (int i = -2; i <= 2; ++i) box(mesh, {static_cast<float>(i) * 0.75f, 0.753f, 0.6f}, {0.21f, 0.006f, 0.3f}, kPaper);
  return finished(std::move(mesh));
}
MeshPtr operatorsDesk() {
  Mesh mesh = *table("auction/operators", 4, 0.85f);
  for (int i = 0; i < 4; ++i) {
    const float x = (static_cast<float>(i) - 1.5f) * 0.85f;
    box(mesh, {x, 0.76f, 0.62f}, {0.34f, 0.02f, 0.24f}, kSteel);
    Mesh lid;
    lid.addBox({0, 0.12f, 0}, {0.34f, 0.24f, 0.012f});
    mesh.append(lid, {{x, 0.765f, 0.75f}, engine::euler({15, 0, 0}), vec3(1)}, kSteel);
  }
  return finished(std::move(mesh));
}

/// The table cloth, which hangs down on three sides. It has the colour of the franchise.
MeshPtr cloth() {
  Mesh mesh("auction/cloth");
  mesh.addBox({0, 0.37f, 1.05f}, {3.94f, 0.72f, 0.02f});
  for (const float side : {-1.96f, 1.96f}) mesh.addBox({side, 0.37f, 0.68f}, {0.02f, 0.72f, 0.76f});
  return finished(std::move(mesh));
}
/// The sign on the front of the cloth.
MeshPtr sign() {
  Mesh mesh("auction/sign");
  mesh.addQuad({0.7f, 0.1f, 1.07f}, {0.7f, 0.66f, 1.07f}, {-0.7f, 0.66f, 1.07f}, {-0.7f, 0.1f, 1.07f});
  return finished(std::move(mesh));
}

/// The bidder's paddle: a disc with the emblem on both sides. Upright, with the grip at the origin.
MeshPtr paddle() {
  Mesh mesh("auction/paddle");
  mesh.addTube({0, -0.06f, 0}, {0, 0.2f, 0}, 0.012f, 0.012f, 10);
  mesh.addTube({0, 0.31f, -0.006f}, {0, 0.31f, 0.006f}, 0.15f, 0.15f, 28);
  mesh.parts.push_back(static_cast<std::uint32_t>(mesh.triangles.size()));
  constexpr float kHalf = 0.1f;
  for (const float side : {-1.0f, 1.0f}) {
    const float x = kHalf * side, z = 0.008f * side;
    mesh.addQuad({x, 0.31f - kHalf, z}, {x, 0.31f + kHalf, z}, {-x, 0.31f + kHalf, z}, {-x, 0.31f - kHalf, z}, {0, 0},
                 {0.4f, 1});
  }
  return finished(std::move(mesh));
}

/// The auctioneer's desk, with the block for his gavel.
MeshPtr desk() {
  Mesh mesh("auction/desk");
  box(mesh, {0, 0.53f, 0.52f}, {0.9f, 1.06f, 0.4f}, kDarkWood);
  box(mesh, {0, 1.08f, 0.5f}, {1.06f, 0.04f, 0.56f}, kWood);
  box(mesh, {0, 0.55f, 0.725f}, {0.7f, 0.7f, 0.02f}, kWood);
  for (const float y : {0.2f, 0.9f}) box(mesh, {0, y, 0.735f}, {0.7f, 0.02f, 0.02f}, kGold);
  tube(mesh, {0.2f, 1.1f, 0.55f}, {0.2f, 1.125f, 0.55f}, 0.07f, kDarkWood);
  tube(mesh, {-0.3f, 1.1f, 0.66f}, {-0.24f, 1.36f, 0.5f}, 0.006f, kBlack);
  tube(mesh, {-0.24f, 1.36f, 0.5f}, {-0.23f, 1.39f, 0.46f}, 0.016f, kBlack);
  return finished(std::move(mesh));
}

/// The auctioneer's hammer. Upright, with the grip at the origin.
MeshPtr gavel() {
  Mesh mesh("auction/gavel");
  tube(mesh, {0, -0.06f, 0}, {0, 0.2f, 0}, 0.011f, kWood);
  tube(mesh, {0, 0.2f, -0.055f}, {0, 0.2f, 0.055f}, 0.034f, kDarkWood);
  for (const float z : {-0.035f, 0.035f}) tube(mesh, {0, 0.2f, z - 0.004f}, {0, 0.2f, z + 0.004f}, 0.036f, kGold);
  return finished(std::move(mesh));
}

[[maybe_unused]] const bool kHasFurniture = [] {
  engine::registerMesh("auction/hall", hall);
  engine::registerMesh("auction/lamps", lamps);
  engine::registerMesh("auction/screen", screen);
  engine::registerMesh("auction/table", franchiseTable);
  engine::registerMesh("auction/operators", operatorsDesk);
  engine::registerMesh("auction/cloth", cloth);
  engine::registerMesh("auction/sign", sign);
  engine::registerMesh("auction/paddle", paddle);
  engine::registerMesh("auction/desk", desk);
  engine::registerMesh("auction/gavel", gavel);
  return true;
}();

}  // namespace
